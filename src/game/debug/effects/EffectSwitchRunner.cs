/*
 * On each update of a run, takes the effects that are switched off out of the world's Rules. If
 * nothing is to be done or no run is found, the world stays as it is.
 */
using OSTREL.InGame;

namespace OSTREL.DEBUG;

/// <summary>Keeps what is switched off out of the run.</summary>
public sealed class EffectSwitchRunner : IInGameRunner
{
    /// <summary>Whoever fills the tables has done so.</summary>
    public InGameOrder Order => (InGameOrder)int.MaxValue;

    public Updater GetUpdater() => Updater.CaseOf<InGameRunner.UpdateMessage>(OnUpdate);

    static Command OnUpdate(World world, InGameRunner.UpdateMessage message)
    {
        var switches = EffectSwitches.Now;
        if (!switches.HasWork || !Run.Find(world).TryGet(out var run))
            return Command.None;
        // Done on each update while the switch is off, before Apply may end the method, so blades
        // that appear later go too.
        if (switches.IsOff("Mirror_Blade"))
            world.Entities.WithAll<InGameBattleRunner.MiirrorBladeTimerState>().ForEachEntity(blade => blade.Destroy());
        if (switches.Apply(Rules.Of(world), All) is not { } next)
            return Command.None;

        // The new rules must be in the world before MP and the slots' DPS are worked out again.
        world.Set(next);
        InGameRunner.UpdateMPState(world);
        return Dispatch.Just(_ => new InGamePartyRunner.UpdateSlotDPSMessage(InGamePartyRunner.UpdateType.None));

        Rules All(Rules rules) =>
            InGamePartyRunner.WithFighters(rules.WithBelongings(run.DungeonId), world);
    }
}
