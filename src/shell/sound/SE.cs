/*
 * Plays effects by handing the enum member's name and a mixing group to the current context's
 * SoundPlayer, or to the silent one where there is none. Play starts a sound at once or after a
 * wait, and KindOf chooses its group.
 */
namespace OSTREL.Common;

/// <summary>Effects by name.</summary>
public static class SE
{
    static SoundPlayer Player => GameContext.Current.Find<SoundPlayer>() ?? SoundPlayer.Silent;

    /// <param name="level">0 to 10, as the options keep it.</param>
    public static void VolumeSet(int level) => Player.EffectVolume = level / 10f;

    /// <param name="delay">Seconds until the sound begins.</param>
    public static void Play(SEType se, float delay = 0, CancellationToken cancel = default)
    {
        if (se == SEType.None)
            return;
        // Zero or a negative delay plays at once, without a look at the cancel token.
        if (delay <= 0)
        {
            Player.Play(se.ToString(), KindOf(se));
            return;
        }
        // The token can only end the wait. The player is looked up after it, not before.
        Frames.Current.Forget(async () =>
        {
            await Frames.Current.Delay(TimeSpan.FromSeconds(delay), cancel);
            Player.Play(se.ToString(), KindOf(se));
        });
    }

    /// <summary>For <c>Film.OnSound</c>: films name their sounds themselves.</summary>
    public static void PlayInFilm(string name) => Player.Play(name, Mixing.Films);

    /// <summary>
    /// Needs at least one kind: an empty list throws. A kind given twice is twice as likely.
    /// </summary>
    public static void RandomPlay(params SEType[] kinds) => Play(kinds[Random.Shared.Next(kinds.Length)]);

    public static void SelectSeStop(SEType se) => Player.Stop(se.ToString());

    /// <summary>
    /// The ranges follow the order of declaration in SEType: MagicAttack lies between TapAttack01
    /// and ThrowingAttack, so it is a blow. Whatever no arm names, such as PopBossEnemy, falls to
    /// Rewards.
    /// </summary>
    static Mixing KindOf(SEType se) => se switch
    {
        SEType.OK or SEType.Cancel or SEType.Select or SEType.UseGold => Mixing.Interface,
        >= SEType.TapAttack01 and <= SEType.ThrowingAttack or SEType.PopNormalEnemy or SEType.DeadEnemy
            or SEType.EnemyAttack or SEType.CoinDrop or (>= SEType.TownHall and <= SEType.TownMonument) => Mixing.Blows,
        >= SEType.ActiveSkill01 and <= SEType.ActiveSkill05 or SEType.OpenBox or SEType.LevelUpSuccess
            or SEType.LevelUpFail or SEType.NextRoom or SEType.NextFloor or SEType.PopMimic or SEType.Reward =>
            Mixing.Skills,
        _ => Mixing.Rewards,
    };
}
