using OSTREL.Api;
using OSTREL.InGame;
using Testing;

namespace Tests;

/// <summary>Who fights where, while the fight goes on.</summary>
public sealed class PartyTests : IDisposable
{
    readonly RunStage stage = new();

    /// <summary>Two slots, a party of two.</summary>
    public PartyTests()
    {
        stage.Start();
        var player = new ThriftyPlayer(stage);
        player.Earn(1000);
        player.Look();
    }

    public void Dispose() => stage.Dispose();

    InGamePartyRunner.SlotState[] Slots => stage.Read(world => world.Entities
        .ToList<InGamePartyRunner.SlotState, InGamePartyRunner.SlotState>(slot => slot)
        .Where(slot => slot.IsEnbale).ToArray());

    /// <summary>Adventurer and slot of all who fight.</summary>
    (uint, int)[] Fighters => stage.Read(world => world.Entities
        .ToList<InGameCharacterRunner.CharacterState, (uint, int)>(fighter => (
            fighter.AdventurerId,
            world.Entities.Get<InGamePartyRunner.SlotState>(fighter.SlotEntityId).WithDefault(default).Order))
        .Order().ToArray());

    [Fact]
    public void Two_adventurers_change_places_and_go_on_fighting()
    {
        var before = Fighters;
        Assert.True(before.Length >= 2);
        stage.Send(new InGamePartyRunner.SwapPartySlotMessage(before[0].Item1, before[0].Item2, before[1].Item1, default));
        stage.Play(1);

        Assert.Equal(
            [(before[0].Item1, before[1].Item2), (before[1].Item1, before[0].Item2), .. before[2..]], Fighters);
        AssertAllFree();
    }

    [Fact]
    public void The_guild_finds_a_place_for_everybody()
    {
        stage.Send(new AutoPartyRunner.OnClickAutoPartyMessage());
        stage.Send(new AutoPartyRunner.OnClickAutoPartyMessage());
        stage.Play(1);

        Assert.Equal(Slots.Length, Fighters.Select(fighter => fighter.Item1).Distinct().Count());
        Assert.Equal(Slots.Select(slot => slot.Order), Fighters.Select(fighter => fighter.Item2).Order());
        AssertAllFree();
    }

    void AssertAllFree()
    {
        Assert.Empty(WebRequest.Instance.GetRequestApiNames());
        Assert.True(stage.Look<InGameBattleRunner.State>().IsInProgress);
        var gold = stage.Look<PlayerState>().Coin.Value;
        stage.PlayUntil(() => stage.Look<PlayerState>().Coin.Value > gold);
    }
}
