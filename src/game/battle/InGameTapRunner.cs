namespace OSTREL.InGame;

/// <summary>The player strikes himself: with his level, and with a share of what his adventurers can do.</summary>
public sealed partial class InGameTapRunner(ITaps taps) : IInGameRunner
{
    public InGameOrder Order => InGameOrder.Tap;

    public Updater GetUpdater() => Updater.Batch(
        Updater.FromCommand(Dispatch.OnEvent(taps.OnTap, _ => new TapMessage())), Updater.CaseOf<TapMessage>(OnTap));

    static Command OnTap(World world, TapMessage _)
    {
        if (!Run.IsInProgress(world))
            return Command.None;
        // A quick hand does not wait for the next enemy.
        world.Entities.InspectFirst<PlayerState>((ref state) => state.FeelTap(Frames.Current.Time));
        var (player, enemy) = (Run.Of(world).Player, Run.Of(world).Enemy);
        if (!enemy.Spawned || enemy.Hp <= 0)
            return Command.None;

        var rules = Rules.Of(world);
        var party = Strikes.OfAll(rules, world.Entities, areWhole: true);
        var (damage, isCrit) = Strikes.Land(
            rules, rules.TotalTapDamage(player.Level, party, ceiling: false), enemy);
        SE.RandomPlay(SEType.TapAttack01, SEType.TapAttack02, SEType.TapAttack03);
        Run.Of(world).Evidence.AddTap(new(damage, isCrit, rules, player.Level, party));
        return Dispatch.Just(_ => new AttackMessage(damage, isCrit, IsMirrorBladeDamage: false));
    }
}
