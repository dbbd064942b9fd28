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

    [Theory]
    [InlineData(9_999, "")] // 9.99K says the same
    [InlineData(149_253, "14.9万")]
    [InlineData(36_600_000, "3660万")]
    [InlineData(1e30, "")]
    public void Japanese_players_can_read_a_short_number_at_once(double number, string words)
    {
        Assert.Equal("", SpokenNumber.Beside(number));
        Localizer.SetLocale(Locale.Japanese);
        Assert.Equal(words, SpokenNumber.Beside(number));
    }
}
