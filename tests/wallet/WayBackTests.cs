using Dapper;
using OSTREL.InGame;
using OSTREL.SpendingWallet;

namespace Tests;

public sealed class WayBackTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_comes_back_from_his_wallet_sees_what_he_owns_now(bool isInTown)
    {
        using SceneStage stage = isInTown ? new HallStage().Start() : new RunStage().Start();
        stage.Write(db => db.Execute(
            """
            INSERT OR REPLACE INTO user_point VALUES (1, 'ut', '40');
            INSERT INTO user_item (user_id, item_id, num) VALUES (1, 201, 7)
            """));
        stage.Act(SpendingWalletPresenter.TellClosed);
        stage.Play(2);
        Assert.Equal(40, (double)stage.Look<UserState>().Ut);
        Assert.Contains(stage.Look<InGameInventoryItemRunner.ItemsState>().Items, item => item.ItemId == 201);
    }
}
