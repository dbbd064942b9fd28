namespace Tests;

public class AmountTests
{
    /// <summary>With 10 in the wallet.</summary>
    [Theory]
    [InlineData("3", "3", "7")]
    [InlineData("12", "10", "0")]
    [InlineData("99999999999999999999999999999999", "10", "0")]
    [InlineData("a1b.5", "1.5", "8.5")]
    [InlineData(".", "0.", "10")]
    [InlineData(".5", "0.5", "9.5")] // he has deleted the zero
    [InlineData("1.2.3", "1.23", "8.77")]
    [InlineData("0012.", "10", "0")]
    [InlineData("007", "7", "3")]
    [InlineData("1.123456789", "1.12345678", "8.87654322")]
    [InlineData("", "", "10")]
    [InlineData("0,5", "5", "5")] // a comma only stands between thousands
    public void The_field_never_holds_more_than_there_is(string typed, string field, string remaining) =>
        Assert.Equal((remaining, field), SpendingWalletContents.AmountInputCalculate(10, typed));

    [Theory]
    [InlineData("0.00213", WalletToStringType.Gas, "0.0022")]
    [InlineData("1.5", WalletToStringType.Gas, "1.5")]
    [InlineData("0.00001", WalletToStringType.Gas, "0.0001")]
    [InlineData("1.123456789", WalletToStringType.Normal, "1.12345678")]
    [InlineData("1.50", WalletToStringType.Max, "1.5")]
    [InlineData("99999999999999.5", WalletToStringType.Max, "99999999999999.5")]
    public void No_fee_looks_smaller_than_it_is(string amount, WalletToStringType type, string text) => Assert.Equal(
        text, SpendingWalletContents.WalletToString(SpendingWalletContents.ReadAmount(amount), type));

    [Theory]
    [InlineData("50", "2.5")]
    [InlineData("100", "5")]
    [InlineData("500", "15")]
    [InlineData("5000", "50")]
    public void Larger_withdrawals_cost_a_smaller_share(string amount, string fee)
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        Assert.Equal(fee, SpendingWalletContents.Write(
            SpendingWalletContents.WithdrawalFee(AssetType.UT, SpendingWalletContents.ReadAmount(amount))));
    }

    /// <summary>One more would not be covered, and none of it stays behind for nothing.</summary>
    [Theory]
    [InlineData("100", "95.23809523")]
    [InlineData("104", "100.97087378")]
    [InlineData("5000", "4950.49504950")]
    public void Max_leaves_room_for_the_fee(string balance, string most)
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        Assert.Equal(
            SpendingWalletContents.ReadAmount(most),
            SpendingWalletContents.WithdrawalMost(AssetType.UT, SpendingWalletContents.ReadAmount(balance)));
    }
}
