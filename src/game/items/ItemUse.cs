using OSTREL.Cache;
using OSTREL.Database;
using OSTREL.Town;
using static OSTREL.Database.Master.ItemData;

namespace OSTREL.InGame;

/// <summary>What a thing would do for the player at this moment, and the way to it.</summary>
/// <param name="Button">Empty while it is of no use, or not in this place.</param>
readonly record struct ItemUse(string Text, string Button, Command Command)
{
    /// <summary>It needs nobody who fights, and so it works in town as well.</summary>
    bool IsOfTown { get; init; }

    /// <summary>It opens something, or somebody needs it now.</summary>
    bool IsWorthTheWay { get; init; }

    /// <summary>It is used in the dungeon, and the button leads there.</summary>
    public bool IsBelow { get; private init; }

    /// <summary>
    /// Somebody would give up something for it, which may well have been better, or he would not feel it yet.
    /// </summary>
    bool CanWait { get; init; }

    /// <summary>Whoever has just got it is glad to be asked.</summary>
    public bool SuggestsItself => Button.Length > 0 && !CanWait && (IsWorthTheWay || !IsBelow);

    public static ItemUse Of(ReadOnlyWorld world, ItemData kind)
    {
        var use = kind.ItemType switch
        {
            ItemTypeEnum.panacea => Cure(world),
            ItemTypeEnum.charge_pack when kind.Effect == "mp" => Mp(world),
            ItemTypeEnum.charge_pack => Rest(kind),
            ItemTypeEnum.introduction_letter => new(
                Localizer.GetString("USE_LETTER"), ToPlace(MintContentsRunner.ContentsType.Candidate),
                TownWays.LeadTo(new(MintContentsRunner.ContentsType.Candidate)))
            {
                IsOfTown = true,
            },
            ItemTypeEnum.adventurer_skill_shard => Teach(world, kind),
            _ => Unlock(world, kind),
        };
        return !TownWays.IsTown(world) || use.IsOfTown || use.Button == ""
            ? use
            : use.Below(world, kind);
    }

    /// <summary>For use in the dungeon, where the player finds himself right at it.</summary>
    ItemUse Below(ReadOnlyWorld world, ItemData kind)
    {
        var count = InGameInventoryItemRunner.CountOf(world, kind.Id);
        return this with
        {
            IsBelow = true, Button = count > 0 ? Localizer.GetString("USE_BELOW") : "",
            Command = Dispatch.Just(_ =>
            {
                CacheManager.Set(CacheKey.Item, new UserItemData { ItemId = kind.Id, Count = $"{count}" });
                return new MintContentsRunner.ReturnToDungeonMessage();
            }),
        };
    }

    static ItemUse Later(string label) => new(Localizer.GetString(label), "", Command.None);

    static ItemUse Cure(ReadOnlyWorld world) => AdventurerRecoveryRunner.Struck(world).Length is > 0 and var struck
        ? new(
            Localizer.GetStringFormat("USE_CURE", struck), Localizer.GetString("CARE_BUTTON_CURE"),
            Dispatch.Just<AdventurerRecoveryRunner.ClickAllStatusMsg>())
        {
            IsWorthTheWay = true,
        }
        : Later("USE_CURE_LATER");

    static ItemUse Mp(ReadOnlyWorld world)
    {
        // In town they are as the player has left them.
        if (!world.Entities.First<MpState>().TryGet(out var state))
            return Later("USE_MP_HOME");
        if (state.MaxMp == 0)
            return Later("USE_MP_LATER");
        var (mp, most) = ((int)state.Mp, (int)state.MaxMp);
        return mp >= most ? Later("USE_MP_FULL") : new(
            Localizer.GetStringFormat("USE_MP", mp, most), Localizer.GetString("USE_MP_BUTTON"),
            Dispatch.Just<PlayerInfoUIRunner.UseMaxMpRecoverItemMessage>())
        {
            IsWorthTheWay = true, CanWait = mp * 2 > most, // nobody wastes half a bottle
        };
    }

    /// <summary>Rest, for whoever in the party needs it most.</summary>
    static ItemUse Rest(ItemData kind)
    {
        var thirsty = AdventurerRecoveryRunner.Members.Select(member => member.UserAdventurerData!)
            .Where(one => one.Adventurer!.CanRest() && Recovery.RestWith(kind, one.MiningPower) is not null)
            .MinBy(one => one.MiningPower);
        if (thirsty is null)
            return Later("USE_REST_LATER");
        var (id, now) = (thirsty.Id, thirsty.MiningPower);
        return new(
            Localizer.GetStringFormat(
                now < Recovery.Rested ? "USE_REST" : "USE_REST_MORE", thirsty.Name, (int)now,
                (int)Recovery.RestWith(kind, now)!),
            Localizer.GetString("CARE_BUTTON_REST"),
            Dispatch.Just(_ => new AdventurerRecoveryRunner.ClickAdventurerMiningPowerMsg(id)))
        {
            IsWorthTheWay = now < Recovery.Rested,
        };
    }

    static ItemUse Teach(ReadOnlyWorld world, ItemData kind)
    {
        var party = Companions.Of(world);
        ShardPlace[] pupils =
        [
            .. ShardPlace.For(kind.Id, Scales.Of(world)).OrderByDescending(pupil => pupil.IsFeltIn(party)),
        ];
        if (pupils is not [var best, ..])
            return new(
                Localizer.GetStringFormat(
                    "USE_SHARD_LATER", Localizer.GetString($"RARITY_{ShardPlace.LeastRarity(kind.Id)}")), "",
                Command.None);
        return new(
            Localizer.GetStringFormat(LessonOf(best, pupils.Length), best.Hero.Name, pupils.Length - 1),
            Localizer.GetStringFormat("USE_SHARD_BUTTON", best.Hero.Name), Dispatch.Just(_ => best.Open(kind.Id)))
        {
            CanWait = !best.IsFeltIn(party),
        };
    }

    static string LessonOf(ShardPlace best, int pupils) => !best.Helps ? "USE_SHARD_GAMBLE"
        : (best.IsFree ? "USE_SHARD" : "USE_SHARD_SWAP") + (pupils > 1 ? "_MANY" : "");

    /// <summary>Keys open chests and urns. What else looks like one is for the market.</summary>
    static ItemUse Unlock(ReadOnlyWorld world, ItemData key)
    {
        var fitting = MasterData.ItemBoxData.Where(box => box.KeyItemId == key.Id)
            .Select(box => (Kind: box, Count: CountOf(box))).ToArray();
        if (fitting.Length == 0)
            return !TownDoors.HasTrade(world) ? Later("USE_SELL_LATER") : new(
                Localizer.GetString("USE_SELL"), Localizer.GetString("USE_SELL_BUTTON"),
                TownWays.LeadTo(TownPlace.StallFor(Ware.Of(key))))
            {
                IsOfTown = true,
            };
        var (kind, count) = Array.Find(fitting, box => box.Count > 0) is { Count: > 0 } own ? own : fitting[0];
        var name = Localizer.GetString(kind.Name);
        if (count == 0)
            return new(Localizer.GetStringFormat("USE_KEY_LATER", name), "", Command.None);
        var text = Localizer.GetStringFormat("USE_KEY", name, count);
        return InGameInventoryItemRunner.StackOf(kind) is { } stack
            ? new(
                text, Localizer.GetStringFormat("USE_KEY_BUTTON", name),
                Dispatch.Just(_ => new InGameInventoryItemRunner.OpenAtOnceMessage(stack, Count: 1)))
            {
                IsOfTown = !InGameInventoryItemRunner.NeedsParty(kind), IsWorthTheWay = true,
            }
            : new(
                text, ToPlace(MintContentsRunner.ContentsType.Ashe),
                TownWays.LeadTo(new(MintContentsRunner.ContentsType.Ashe)))
            {
                IsOfTown = true,
            };
    }

    static int CountOf(ItemBoxData kind) =>
        PlayerData.UserItemBoxes.GetAll().Count(box => box.Item_Box_Id == kind.Id);

    public static string ToPlace(MintContentsRunner.ContentsType place) =>
        Localizer.GetStringFormat("EVENT_GO", Localizer.GetString(TownPlaces.TitleOf(place)));
}
