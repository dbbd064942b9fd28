using OSTREL.Story;

namespace Tests;

/// <summary>A Japanese player types his name in kana, and it is written as all other guilds can read it.</summary>
public sealed class RomajiTests
{
    [Theory]
    [InlineData("さくら", "Sakura")]
    [InlineData("リョウ", "Ryou")]
    [InlineData("しゅんじゃ", "Shunja")]
    [InlineData("ひゃっか", "Hyakka")]
    [InlineData("マッチャー", "Matcha")]
    [InlineData("ファニー", "Fani")]
    [InlineData("Mary Ann 2", "Mary Ann 2")]
    public void Kana_become_letters_whether_they_come_at_once_or_one_by_one(string typed, string name)
    {
        Assert.Equal(name, Romaji.Of(typed));
        Assert.Equal(name, typed.Aggregate("", (text, letter) => Romaji.Of(text + letter)));
    }
}
