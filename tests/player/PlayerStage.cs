using Loomwork;
using OSTREL.InGame;

namespace Tests;

/// <summary>A run with the guild master's tab open: the real runners, and the real server.</summary>
sealed class PlayerStage : IDisposable
{
    public PlayerStage(DelegatingHandler? line = null)
    {
        Run = new(line: line);
        Run.Start();
        Run.Screen.Content = Run.Get<InGameLayout>();
        // No gold comes in but the test's own.
        Run.Change<InGameBattleRunner.State>((ref battle) => battle.IsInProgress = false);
        Run.Step(6);
    }

    public RunStage Run { get; }
    public PlayerInfoUI View => Run.Get<InGameLayout>().PanelContent.Children.OfType<PlayerInfoUI>().Single();

    public LargeNumber Gold
    {
        get => Run.Look<PlayerState>().Coin.Value;
        set => Change<PlayerState>((ref player) => player.Coin = new(value));
    }

    public uint Level
    {
        get => Run.Look<PlayerState>().Level;
        set => Change<PlayerState>((ref player) => player.Level = value);
    }

    public LargeNumber Mp
    {
        get => Run.Look<MpState>().Mp;
        set => Change<MpState>((ref mp) => mp.Mp = value);
    }

    public uint SkillLevel(uint id) => Run.Read(world => world.Entities
        .First<PlayerActiveSkillState>((_, skill) => skill.SkillId == id).WithDefault(default)).Level;

    public PlayerInfoUIRunner.ActiveSkillState Skill(uint id) => Run.Read(world => world.Entities
        .First<PlayerInfoUIRunner.ActiveSkillState>((_, skill) => skill.SkillId == id).WithDefault(default));

    /// <summary>Learns skills as if the player had paid for them, with all MP that they bring.</summary>
    public void Learn(params uint[] ids)
    {
        (Gold, Level) = (1e30, 200);
        foreach (var id in ids)
        {
            Run.Send(new PlayerInfoUIRunner.OnActiveSkillUpClickMessage(id));
            Run.Play(0.3f);
        }
        Run.Play(1.2f);
    }

    public void ScrollTo(string button)
    {
        var list = View.All().OfType<ScrollView>().First();
        list.Offset = list.OffsetFor(
            list.Children[0].Children.Single(row => row.All().Any(node => node.Name == button)), list.Offset);
        Run.Step();
    }

    /// <summary>Presses OK in every message that is open, and closes all other windows.</summary>
    public void CloseMessages()
    {
        while (Run.Screen.Windows.Count > 0)
        {
            if (Run.Screen.Shows("OK"))
                Run.Screen.Tap("OK");
            else
                Run.Screen.PressKey(Key.Escape);
            Run.Play(0.5f);
        }
    }

    public void Dispose() => Run.Dispose();

    void Change<S>(StateWriter<S> change) where S : struct, IState
    {
        Run.Change(change);
        Run.Step(3);
    }
}
