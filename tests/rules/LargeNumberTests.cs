using Newtonsoft.Json;

namespace Tests;

public class LargeNumberTests
{
    static readonly LargeNumber Huge = LargeNumber.Parse("2e500");

    public static TheoryData<string, LargeNumber, string> Sums => new()
    {
        { "whole numbers stay whole", (LargeNumber)999 + 1, "1000" },
        { "a float is widened first", 1.2f, "1.2000000476837158" },
        { "sum beyond a double", Huge + Huge, "4E+500" },
        { "a small part is lost", Huge + 1, "2E+500" },
        { "a near part counts", LargeNumber.Parse("9e99") + LargeNumber.Parse("1e101"), "1.09E+101" },
        { "difference", Huge - Huge, "0" },
        { "product", Huge * LargeNumber.Parse("3e-200"), "6E+300" },
        { "quotient", Huge / Huge, "1" },
        { "nothing", Huge * 0, "0" },
        { "nothing in a huge sum", Huge + 0, "2E+500" },
        { "power within a double", LargeNumber.Pow(2, 100), "1.2676506002282294E+30" },
        { "power with a broken exponent", LargeNumber.Pow(4, 0.5), "2" },
        { "power of zero", LargeNumber.Pow(0, 2), "0" },
        { "rounding snaps first", LargeNumber.Ceiling(11.0000000001), "11" },
        { "up", LargeNumber.Ceiling(11.00001), "12" },
        { "down snaps too", LargeNumber.Floor(1.1 * 1.1 * 100 / 1.1 / 1.1 / 100 * 12), "12" },
        { "half to even", LargeNumber.Round(2.5), "2" },
        { "the larger", LargeNumber.Max(Huge, 5), "2E+500" },
        { "not a number loses", LargeNumber.Max((LargeNumber)1 / 0, 5), "5" },
        { "negative ones", LargeNumber.Min(-Huge, 5), "-2E+500" },
        { "text", LargeNumber.Parse("1.00E+45"), "1E+45" },
        { "small text", LargeNumber.Parse("5e-400"), "5E-400" },
    };

    [Theory, MemberData(nameof(Sums))]
    public void Calculates(string what, LargeNumber result, string expected) =>
        Assert.True(expected == result.ToString(), $"{what}: {result}");

    [Fact]
    public void Powers_beyond_a_double_are_exact_to_twelve_digits() =>
        Assert.Equal(1, (double)(LargeNumber.Pow(1.39, 3000) / LargeNumber.Pow(LargeNumber.Pow(1.39, 30), 100)), 1e-12);

    [Fact]
    public void Orders_all_sizes()
    {
        LargeNumber[] ascending =
            [-Huge, -1, -1 / Huge, 0, 1 / Huge, LargeNumber.Parse("1e-3"), 1, 999.5, LargeNumber.Parse("1e99"), Huge];

        Assert.Equal(ascending, ascending.Reverse().Order());
        Assert.False(LargeNumber.NaN >= 0 || LargeNumber.NaN <= Huge || LargeNumber.NaN == LargeNumber.NaN);
    }

    [Theory]
    [InlineData("0", "0E+0")]
    [InlineData("1500", "1.5E+3")]
    [InlineData("0.25", "2.5E-1")]
    [InlineData("1e1000", "1E+1000")]
    public void Writes_damage_records_in_the_exponent_form(string number, string expected) =>
        Assert.Equal(expected, LargeNumber.Parse(number).ToString("E"));

    [Theory]
    [InlineData("")]
    [InlineData("NaN")]
    [InlineData("Infinity")]
    [InlineData("1e5e5")]
    [InlineData("12 gold")]
    public void Refuses_what_is_no_number(string text) => Assert.False(LargeNumber.TryParse(text, out _));

    [Fact]
    public void Travels_as_text_and_is_read_from_numbers_too()
    {
        Assert.Equal("[\"2E+500\",null]", JsonConvert.SerializeObject(new LargeNumber?[] { Huge, null }));
        Assert.Equal([Huge, 12, 1.5, 0],
            JsonConvert.DeserializeObject<LargeNumber[]>("[\"2e500\", 12, 1.5, \"\"]")!);
    }

    [Theory]
    [InlineData("999", 0, "999")]
    [InlineData("999.96", 1, "1000")]
    [InlineData("1000", 0, "1.00K")]
    [InlineData("1999", 0, "1.99K")]
    [InlineData("123456", 0, "123.45K")]
    [InlineData("1234567", 0, "1.23M")]
    [InlineData("9.87e14", 0, "987.00T")]
    [InlineData("1.5e15", 0, "1.50e015")]
    [InlineData("2.3e1234", 0, "2.30e1234")]
    public void Shows_short_texts(string number, int digits, string expected) =>
        Assert.Equal(expected, LargeNumberExtra.ScientificNotation(LargeNumber.Parse(number), digits));

    [Theory]
    [InlineData("48210000", "48.2M", "48,210,000")]
    [InlineData("4.27e15", "4.27e015", "4.27e015")]
    [InlineData("9.999e299", "1.00e300", "1.00e300")]
    [InlineData("9.999e1234", "9.99e1234", "9.99e1234")]
    public void Views_show_any_size(string number, string expected, string whole)
    {
        var amount = LargeNumber.Parse(number).Shown;
        Assert.Equal(expected, Numbers.Short(amount));
        var letters = new char[24];
        Assert.Equal(whole, new(letters, 0, Numbers.Whole(amount, letters)));
    }

    [Fact]
    public void Shows_tokens_up_to_their_caps()
    {
        Assert.Equal("50000.1235", LargeNumberExtra.FixTokenValue(50000.12345678, false));
        Assert.Equal("99999.99", LargeNumberExtra.FixTokenValue(150000, false));
        Assert.Equal("999999.99", LargeNumberExtra.FixCurrentGetTokenValue(2000000, true));
        Assert.Equal("1.01", LargeNumberExtra.FixPrestigeGetTokenValue(1.001));
        Assert.Equal("999999.9999", LargeNumberExtra.FixShopTokenValue(1000000, true));
        Assert.Equal("999999.99", LargeNumberExtra.FixShopTokenValue(999999.994, false));
    }
}
