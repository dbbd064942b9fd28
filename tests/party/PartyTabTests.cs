using OSTREL.Common;
using OSTREL.InGame;
using OSTREL.Shared;
using Testing;

namespace Tests;

public sealed class PartyTabTests
{
    public enum Trouble { TooLittleGold, RefusingServer, DeadServer, TwoTapsInOneFrame }

    /// <summary>The first slot sells levels, the second one is still to be opened.</summary>
    public static IEnumerable<object[]> Purchases =>
        from slot in new[] { 1, 2 }
        from trouble in Enum.GetValues<Trouble>()
        select new object[] { slot, trouble };

    [Theory, MemberData(nameof(Purchases))]
    public void A_button_lives_on_after_every_trouble(int slot, Trouble trouble)
    {
        var line = new Line();
        using var stage = new PartyStage(gold: 1000, line: line);
        stage.StopFight();
        stage.Gold = 1000;
        var price = stage.Offer(slot).Cost;
        switch (trouble)
        {
            case Trouble.TooLittleGold: stage.Gold = price - 1; break;
            case Trouble.RefusingServer: line.Answer("", 400, """{"error_code":"0102"}"""); break;
            case Trouble.DeadServer: line.Answer("", 0); break;
        }
        stage.Run.Step();

        stage.View.Slots[slot - 1].OnConsume!();
        if (trouble == Trouble.TwoTapsInOneFrame)
            stage.View.Slots[slot - 1].OnConsume!();
        stage.Run.Play(5);
        if (trouble == Trouble.TwoTapsInOneFrame)
            Assert.Equal(1000 - price, stage.Gold);

        line.Mend();
        stage.CloseMessages();
        stage.Gold = 1e6;
        stage.Run.Play(0.2f);
        var level = stage.Slot(slot).Level;
        stage.Buy(slot);
        stage.Run.Play(1);
        Assert.True(stage.Slot(slot).IsUnlock);
        Assert.True(stage.Slot(slot).Level > level || slot == 2);
        Assert.True(stage.Gold < 1e6);
        Assert.Equal(PartyInfoUIRunner.CoinConsumeProgressType.None, stage.Offer(slot).ProgressType);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Auto_gives_the_tab_back_whatever_the_server_says(bool isThere)
    {
        var line = new Line();
        using var stage = new PartyStage(gold: 1000, slots: 2, line);
        if (!isThere)
            line.Answer("", 0);
        stage.Tap("INGAME_PartyInfo_AUTO");
        Assert.False(stage.Run.Get<FooterUI>().Loaded);
        stage.Run.PlayUntil(() => stage.Run.Get<FooterUI>().Loaded);

        line.Mend();
        stage.CloseMessages();
        stage.Buy(3);
        stage.Run.PlayUntil(() => stage.Slot(3).IsUnlock);
    }

    [Fact]
    public void Prices_keep_up_with_streaming_gold()
    {
        using var stage = new PartyStage(slots: 7);
        Preferences.SetInt(InGameContents.BUYCOUNT_PARTYINFO_KEY, BuyCountUI.Max);
        stage.StopFight();
        var slots = Enumerable.Range(1, 7).Select(stage.Slot).ToArray();
        LargeNumber gold = 1, before = 1;
        for (var frame = 0; frame < 60 * 30; frame++)
        {
            if (frame % 3 == 0)
                stage.Gold = gold = Math.Pow(10, frame / 100.0);
            else
                stage.Run.Step();
            foreach (var slot in slots)
            {
                // A row may be one frame behind, never two.
                var shown = stage.PriceOn(slot.Order);
                if (frame > 2 && shown != PartyStage.PriceFor(slot, gold) && shown != PartyStage.PriceFor(slot, before))
                    Assert.Fail($"Slot {slot.Order} asks for {shown} at {gold} gold in frame {frame}.");
            }
            before = gold;
        }
    }
}
