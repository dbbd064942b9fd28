namespace OSTREL.InGame;

/// <summary>
/// Enemies strike back, turn by turn. Shortly before a turn ends they may announce a blow; whoever it hits is out of
/// action for a while.
/// </summary>
public sealed partial class InGameEnemyRunner
{
    const float SecondsOfWarning = 3;

    /// <summary>The setting that says whether anybody has ever been out for minutes.</summary>
    const string HasSeenHurt = "Fight/HasSeenHurt";

    static Updater AttackUpdater() => Updater.Batch(
        Updater.CaseOf<EnemyAttackMessage>(OnEnemyAttack),
        Updater.CaseOf<EnemyAttackRequestMessage>(OnEnemyAttackRequest));

    static void Arm(ref EnemyAttackState attack, MonsterData monster)
    {
        attack.AttackTimer = attack.AttackIntervel = monster.AtkTrigger;
        (attack.AttackActive, attack.AttackPrompt) = (false, false);
        (attack.AttackTimes, attack.AttackedTimes) = (monster.AtkLimit, 0);
        attack.Blows =
        [
            .. BlowOf(monster.AttackPattern1Id, monster.AtkRate1),
            .. BlowOf(monster.AttackPattern2Id, monster.AtkRate2),
        ];
        attack.CanAttack = monster is { AtkTrigger: >= 1, AtkLimit: >= 0 };
    }

    static EnemyBlow[] BlowOf(uint id, int chance)
    {
        if (id == 0)
            return [];
        if (MasterData.MonsterAttack.TryGetData(id, out var attack))
            return [new(attack, chance)];
        Log.Error($"The tables have no attack {id}.");
        return [];
    }

    Command PrepareAttack(World world, float seconds)
    {
        if (!Run.Of(world).EnemyAttack.CanAttack
            || !InGameBattleRunner.IsAllPartyCharacterStatusEffect(world))
            return Command.None;
        var (warning, isDue) = (default(string), false);
        world.Entities.InspectFirst<EnemyAttackState>((ref attack) =>
        {
            attack.AttackTimer -= seconds;
            if (attack.AttackTimer < SecondsOfWarning && !attack.AttackPrompt)
                warning = Announce(ref attack);
            if (attack.AttackTimer <= 0 && !attack.AttackActive)
                isDue = attack.AttackActive = true;
        });
        return isDue ? Dispatch.Just<EnemyAttackMessage>()
            : warning is null ? Command.None
            : Command.Batch(
                Render.Just(_ => view.AnnounceAttack(Localizer.GetString(warning), SecondsOfWarning)),
                Dispatch.Just<BlowAnnouncedMessage>());
    }

    /// <summary>Returns the name of the blow, or nothing when the turn passes without one.</summary>
    static string? Announce(ref EnemyAttackState attack)
    {
        attack.AttackTypeIndex = Array.FindIndex(attack.Blows!, blow => Dice.HitsPercent(blow.Chance));
        attack.AttackPrompt = attack.AttackTypeIndex >= 0;
        if (attack.AttackPrompt)
            return attack.Blows![attack.AttackTypeIndex].Attack.Name;
        attack.UpdaterAttackInfo();
        return null;
    }

    static Command OnEnemyAttack(World world, EnemyAttackMessage _)
    {
        var state = Run.Of(world).EnemyAttack;
        if (state.Blows?.ElementAtOrDefault(state.AttackTypeIndex) is not { } blow)
            return Command.None;
        var effects = new List<(uint StatusId, List<uint> AdventurerIds)>();
        foreach (var target in Targets(world, blow.HitsParty))
        {
            if (blow.DrawStatus() is not { } status)
                continue;
            var known = effects.FindIndex(other => other.StatusId == status);
            if (known >= 0)
                effects[known].AdventurerIds.Add(target);
            else
                effects.Add((status, [target]));
        }
        if (effects.Count > 0)
            return Dispatch.Just(_ => new EnemyAttackRequestMessage(effects));
        world.Entities.InspectFirst<EnemyAttackState>((ref turn) => turn.UpdaterAttackInfo());
        return AllDodge();
    }

    /// <summary>One adventurer of all who fight, or one of the parties.</summary>
    static IEnumerable<uint> Targets(World world, bool isParty)
    {
        var slots = FightingSlots(world.Entities);
        if (slots.Count == 0)
            return [];
        if (!isParty)
            return [slots[Dice.Below(slots.Count)].UserDungeonAdventurerId];
        var parties = PartiesOf(slots);
        var party = parties[Dice.Below(parties.Length)];
        return slots.Where(slot => slot.PartyEntityId == party).Select(slot => slot.UserDungeonAdventurerId);
    }

    /// <summary>Whom a blow may strike.</summary>
    public static Formation FormationOf(ReadOnlyEntityCollection entities)
    {
        var slots = FightingSlots(entities);
        return new(PartiesOf(slots).Length, slots.Count);
    }

    static List<InGamePartyRunner.SlotState> FightingSlots(ReadOnlyEntityCollection entities) => entities
        .ToList<InGamePartyRunner.SlotState>()
        .FindAll(slot => slot is { IsEnbale: true, UserDungeonAdventurerId: not 0 });

    static EntityId[] PartiesOf(List<InGamePartyRunner.SlotState> slots) =>
        [.. slots.Select(slot => slot.PartyEntityId).Distinct()];

    static Command OnEnemyAttackRequest(World world, EnemyAttackRequestMessage message)
    {
        var isFighting = Run.Of(world).Battle is
        {
            IsInProgress: true, PrestigeProgress: not InGameBattleRunner.PrestigeProgress.InProgress,
        };
        if (!isFighting || !Run.Of(world).Enemy.Spawned)
            return Command.None;
        world.Entities.InspectFirst<EnemyAttackState>((ref turn) => turn.UpdaterAttackInfo());

        var struck = new List<(uint Id, uint Status)>();
        foreach (var (statusId, targets) in message.EffectList)
        {
            if (!MasterData.AdventurerStatuses.TryGetData(statusId, out var status))
                continue;
            var hit = InGameBattleRunner.CheckStatusEffectDuplication(world, targets);
            InGameBattleRunner.CreateStatusEffect(world, StatusEffect.ToKind(status.StatusTypeIndex), statusId, hit);
            struck.AddRange(hit.Select(id => (id, statusId)));
        }
        // Whoever lies on the floor already has not dodged.
        return struck.Count > 0
            ? Report(world, IsOutdone(world, struck) ? [] : [TextOf(world, struck.ConvertAll(one => one.Id))], struck)
            : Command.None;
    }

    /// <summary>
    /// The blow has only struck those whom nobody sees, while others lie on the floor in front of the player: he would
    /// think that the words are about these.
    /// </summary>
    static bool IsOutdone(World world, List<(uint Id, uint Status)> struck)
    {
        var watched = Run.Of(world).Battle.SelectPartyEntityId;
        var seen = FightingSlots(world.Entities).FindAll(slot => slot.PartyEntityId == watched)
            .ConvertAll(slot => slot.UserDungeonAdventurerId);
        return !struck.Exists(one => seen.Contains(one.Id))
            && InGameBattleRunner.StatusesOf(world, seen).Any(status => status.IsOn);
    }

    /// <summary>
    /// Names the fighters whom the blow has struck. If others of their party were on the floor before, the words say
    /// that there are more. A party that the player does not watch is named, or he would look for them here.
    /// </summary>
    static string TextOf(World world, List<uint> struck)
    {
        var names = InGameBattleRunner.GetNameByIds(world, struck);
        var slots = FightingSlots(world.Entities);
        var isEverybody = names.Count == slots.Count;
        var parties = PartiesOf(slots.FindAll(slot => struck.Contains(slot.UserDungeonAdventurerId)));
        var together = slots.FindAll(slot => parties.Contains(slot.PartyEntityId))
            .ConvertAll(slot => slot.UserDungeonAdventurerId);
        var party = PartyInfoUIRunner.CurrentPartyOrder(
            slots.Find(slot => slot.UserDungeonAdventurerId == struck[0]).Order);
        var isWholeParty = names.Count > 1 && names.Count == together.Count;
        var away = parties.Contains(Run.Of(world).Battle.SelectPartyEntityId) ? "" : "AWAY";
        var who = names is [var only] && away.Length == 0 ? only
            : names is [var absent] ? Localizer.GetStringFormat("INGAME_AdventurerSpeechBalloon_AWAY", absent, party)
            : isEverybody ? Localizer.GetString("INGAME_AdventurerSpeechBalloon_ALL")
            : isWholeParty ? Localizer.GetStringFormat("INGAME_StageInfoUI_PARTY", party)
            : Localizer.GetStringFormat(
                InGameBattleRunner.StatusesOf(world, together).Count(status => status.IsOn) > names.Count
                    ? $"INGAME_AdventurerSpeechBalloon_MORE{away}"
                    : $"INGAME_AdventurerSpeechBalloon_MANY{away}", names.Count, party);
        return StatusTexts.OfBlow(Run.Of(world).Enemy.Name, who, InGameBattleRunner.StatusesOf(world, struck));
    }

    static Command Report(World world, List<string> texts, List<(uint Id, uint Status)> struck)
    {
        // An earlier attack may still be waiting for its report.
        world.Entities.InspectFirst<UpdateDungeonStatusAdventurerState>((ref state) =>
        {
            state.Adventurers.RemoveAll(record => struck.Exists(other => other.Id == record.Id));
            state.Adventurers.AddRange(struck.Select(
                other => new Api.UpdateDungeonRequest.Adventurer { Id = other.Id, AdventurerStatusId = other.Status }));
        });
        RunReport.Soon(world, "Enemy_Attack");
        var hurt = struck.FindAll(
            one => Recovery.IsNeeded(MasterData.AdventurerStatuses.GetData(one.Status).Duration));
        var (needsHelp, watched) = (hurt.Count > 0, Run.Of(world).Battle.SelectPartyEntityId);
        // Nobody sees the sign of a friend in another party.
        var hasSign = needsHelp && FightingSlots(world.Entities).Exists(slot =>
            slot.PartyEntityId == watched && hurt.Exists(one => one.Id == slot.UserDungeonAdventurerId));
        var isFirst = hasSign && !Preferences.HasKey(HasSeenHurt);
        if (needsHelp)
            // The hand shows the sign at once, and words and hand always mean the same.
            texts.Insert(isFirst ? 0 : texts.Count, Localizer.GetString(
                hasSign ? "INGAME_AdventurerSpeechBalloon_HELP" : "INGAME_AdventurerSpeechBalloon_CURE"));
        // Before all else: soon it is too late to wake anybody. After a very short daze nobody needs it.
        else if (!Preferences.HasKey(InGameContents.HAS_WOKEN_KEY) && struck.Exists(
            one => MasterData.AdventurerStatuses.GetData(one.Status).Duration > SecondsOfWarning))
            texts.Insert(0, Localizer.GetString("INGAME_AdventurerSpeechBalloon_WAKE"));
        return Command.Batch(
            isFirst ? ShowSign() : Command.None,
            Dispatch.Just(_ => new InGamePlayerRunner.AttackStateMessage(
                [.. texts], HasStruck: true, IsBrief: !needsHelp)),
            Dispatch.Just<OptionNoticeSettingsUIRunner.SetLocalNotificationMessage>());
    }

    /// <summary>Nobody knows yet that the sign over a friend can be pressed.</summary>
    static Command ShowSign()
    {
        Preferences.SetInt(HasSeenHurt, 1);
        return Dispatch.Just(_ => new TutorialPopupRunner.ShowHintMessage(new(FooterType.None, StatusMark.SignName)));
    }

    static Command AllDodge() => Dispatch.Just(_ => new InGamePlayerRunner.AttackStateMessage(
        [Localizer.GetString("INGAME_AdventurerSpeechBalloonUI_ALLDODGE")]));
}
