using System.Text.RegularExpressions;
using GameSound;

namespace Tests;

/// <summary>Whatever the game wants to play has been written, and no more of it sounds than an ear can bear.</summary>
public partial class SoundNameTests
{
    [Fact]
    public void Every_sound_and_every_piece_of_music_is_there()
    {
        GameContext.Current = TestContext.Create();
        MasterContent.Load();
        var library = SoundLibrary.Load(Path.Combine(TestContext.Content, "sound"));
        var effects = library.Effects.SelectMany(effect => (string[])
            [effect.Name, .. Enumerable.Range(1, effect.Variants).Select(take => $"{effect.Name}{take:00}")]);
        var code = string.Concat(Directory
            .EnumerateFiles(Path.Combine(TestContext.Root, "src"), "*.cs", SearchOption.AllDirectories)
            .Where(file => !file.Contains("/obj/")).Select(File.ReadAllText));

        Assert.Empty(Enum.GetNames<SEType>().Skip(1).Concat(Names(Sound(), code)).Except(effects));
        Assert.Empty(MasterData.Dungeon.GetAll().Select(dungeon => dungeon.BGM).Concat(Names(Music(), code))
            .Append(InGameContents.MINT_CONTENTS_SCENE_BGM).Except(library.Scores.Keys));
    }

    [Theory]
    [InlineData("a 0, b 0, c 0", "a b c-a")] // the oldest stops
    [InlineData("blow 0, blow 30, blow 70, hit 70, cut 80, thrust 90", "blow blow hit cut")]
    [InlineData("PRIZE 0, BOSS 500", "PRIZE")]
    public void Too_many_sounds_give_way(string played, string heard)
    {
        var desk = new MixingDesk<string>();
        var log = new List<string>();
        foreach (var word in played.Split(", "))
        {
            var (name, time) = (word.Split(' ')[0], int.Parse(word.Split(' ')[1]));
            var stopped = "";
            var kind = name.Length == 1 ? Mixing.Interface : char.IsUpper(name[0]) ? Mixing.Rewards : Mixing.Blows;
            if (!desk.MakeRoom(name, kind, time / 1000.0, old => stopped = "-" + old))
                continue;
            desk.Add(name, kind, time / 1000.0, name);
            log.Add(name + stopped);
        }
        Assert.Equal(heard, string.Join(' ', log));
        Assert.Equal(char.IsUpper(heard[0]), desk.DucksMusic);
    }

    static IEnumerable<string> Names(Regex use, string code) =>
        use.Matches(code).Select(found => found.Groups[1].Value);

    [GeneratedRegex("""(?:OnSound\(|\bSound = )"(\w+)""")]
    private static partial Regex Sound();

    [GeneratedRegex("""Bgm\.(?:Play|Interrupt)\("(\w+)"\)""")]
    private static partial Regex Music();
}
