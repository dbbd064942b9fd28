using OSTREL.Common;
using OSTREL.Localization;

namespace Tests;

public sealed class SpokenNumberTests : IDisposable
{
    readonly ViewThread thread = new();

    public void Dispose() => thread.Dispose();

    [Theory]
    [InlineData(999, "999", "999")]
    [InlineData(12_345, "12 thousand 345", "1万2345")]
    [InlineData(1_540_000_000_000, "1 trillion 540 billion", "1兆5400億")]
    [InlineData(3_000_000, "3 million", "300万")]
    [InlineData(1e30, "1.00e030", "1.00e030")] // nobody has a word for it
    public void A_number_is_said_in_the_words_of_its_language(double number, string english, string japanese)
    {
        Localizer.SetLocale(Locale.English);
        Assert.Equal(english, SpokenNumber.Of(number));
        Localizer.SetLocale(Locale.Japanese);
        Assert.Equal(japanese, SpokenNumber.Of(number));
    }

    /// <summary>The text stays; only its print differs. Empty: not even that.</summary>
    [Theory]
    [InlineData("+1.03K", "+1030")]
    [InlineData("14.9K", "1.49万")]
    [InlineData("149.25K", "14.9万")]
    [InlineData("15.0K", "1.5万")]
    [InlineData("×36.6M", "×3660万")]
    [InlineData("200M", "2億")]
    [InlineData("1.20T", "1.2兆")]
    [InlineData("1.00e015", "1000兆", "1.00Qa")]
    [InlineData("+7.74e017", "+77.4京", "+774Qa")]
    [InlineData("7.74e024", "", "7.74Sp")]
    [InlineData("7.74e036", "")] // beyond the last unit
    [InlineData("999", "")]
    [InlineData("2B", "")] // somebody's name
    [InlineData("AB123K", "")]
    [InlineData("00561e5a0…", "")] // a support code
    [InlineData("1.20Kg", "")]
    public void Short_numbers_are_printed_in_units_that_the_player_knows(
        string text, string japanese, string english = "")
    {
        Localizer.SetLocale(Locale.Japanese);
        Assert.Equal(japanese, Print());
        Localizer.SetLocale(Locale.English);
        Assert.Equal(english, Print());

        string Print()
        {
            var letters = new char[24];
            var count = NumberUnits.Print(text, SpokenNumber.Myriads(), letters, out var read);
            return read > 0 ? new(letters, 0, count.All) : "";
        }
    }
}
