using OSTREL.Common;
using OSTREL.Database;
using OSTREL.Database.Master;
using OSTREL.InGame;
using OSTREL.Shared;

namespace Balance;

/// <summary>Bosses, and what comes on the way. Only who follows the game's buttons makes the most of it.</summary>
sealed partial class Journey
{
    /// <summary>
    /// A great boss is as strong as the party that meets him first, whatever it has bought, and takes his time to come.
    /// </summary>
    const double EvenFight = 22, Entrance = 5;

    /// <summary>A boss who has won comes back with this share of the health that he had left.</summary>
    const double ShareOfWinner = 0.7;

    /// <summary>Taps a second of somebody who means it.</summary>
    const int BusyHand = 5;

    double bossHealth = 1, nextMimic;

    bool TakesChances => isLooking && player.FollowsButtons;

    ActiveSkillType[] SkillsForBosses => player.FollowsButtons
        ? [ActiveSkillType.FatalAssault, ActiveSkillType.Rally, ActiveSkillType.Blaze]
        : [ActiveSkillType.FatalAssault];

    bool Beats(LargeNumber hp, out double seconds)
    {
        var limit = Rules.NemesisTimerDuration(Pace.BossSeconds);
        hp *= bossHealth;
        seconds = SecondsForBoss(hp, limit);
        if (seconds <= limit)
            return true;
        var skills = isLooking ? SkillsFor(mp).ToArray() : [];
        seconds = guild.During(skills, () => SecondsForBoss(hp, limit));
        var (wins, isFirstTry) = (seconds <= limit, TakesChances && bossHealth == 1);
        if (wins || isFirstTry)
            mp -= skills.Sum(skill => skill.Mp);
        if (!wins && isFirstTry)
        {
            bossHealth = ShareOfWinner * (1 - guild.During(skills, () => (double)(DamageIn(limit) / hp)));
            Tell("lost");
            Pass(limit);
        }
        return wins;
    }

    IEnumerable<ActiveSkillLevelData> SkillsFor(double points)
    {
        foreach (var skill in SkillsForBosses.Select(guild.Skill).OfType<ActiveSkillLevelData>())
        {
            if (skill.Mp > points)
                continue;
            points -= skill.Mp;
            yield return skill;
        }
    }

    LargeNumber DamageIn(double seconds) =>
        guild.BossDamage * BossFight.SecondsOfParty(BossFight.BossOf(room), seconds, new(guild.Parties, guild.Lamps))
        + Taps * guild.TapDamage(true) * seconds;

    /// <summary>How many times as much a busy player and his party deal while these skills run.</summary>
    /// <param name="standing">The part of the time that friends are on their feet.</param>
    /// <returns>Null while he does not know them all.</returns>
    public (double Times, int Mp)? StrengthWith(ActiveSkillType[] types, double standing)
    {
        ActiveSkillLevelData[] skills = [.. types.Select(guild.Skill).OfType<ActiveSkillLevelData>()];
        var blade = skills.FirstOrDefault(skill => skill.SkillId == (int)ActiveSkillType.MirrorBlade);
        if (skills.Length < types.Length)
            return null;
        var with = guild.During(skills, () => Damage() + (blade is null ? 0 : guild.BladeDamage(blade)));
        return ((double)(with / Damage()), (int)skills.Sum(skill => skill.Mp));

        LargeNumber Damage() => guild.BossDamage * standing + BusyHand * guild.TapDamage(true);
    }

    double WithEntrance(double bossSeconds) => TakesChances && FloorInfoData.HasGreatBoss(room) && room >= deepest
        ? Math.Max(bossSeconds, EvenFight) + Entrance
        : bossSeconds;

    /// <summary>Teleporters help through rooms that the party knows.</summary>
    int RoomsForward()
    {
        var rooms = Math.Min(MasterData.GameIntSetting.GetDataByLabel("TELEPORT_ROOM"), deepest - room);
        if (!TakesChances || rooms <= 1 || dice.NextDouble() >= (double)Rules.TeleportChance(isTeleportBoost: true))
            return 1;
        Win(Rules.TeleportGoldDrop(room, rooms));
        return rooms;
    }

    /// <summary>Most mimics hold gold.</summary>
    void MeetMimic()
    {
        if (!TakesChances || Seconds < nextMimic || dice.NextDouble() >= (double)Rules.MimicChance())
            return;
        nextMimic = Seconds + MasterData.GameIntSetting.GetDataByLabel("MIMIC_APPEAR_CHECK_INTERVAL_SECONDS");
        var mimics = MasterData.MimicData.GetByDungeon(1).ToArray();
        var place = dice.Next(mimics.Sum(mimic => mimic.Weight));
        var mimic = mimics.First(mimic => (place -= mimic.Weight) < 0);
        if (mimic.GetRewardType == GivenResourceData.RewardType.Gold)
            Win(Rules.GoldInMimic(mimic.Reward_num, room, guild.Gold));
    }
}
