namespace OSTREL.InGame;

/// <summary>
/// The last guild master has been on each of the first floors, always a little earlier. What he left there is told at
/// the first step on the floor, and in a quiet moment later to whoever could not read it then, or was not there.
/// </summary>
public sealed class TrailRunner(InGameLayout layout) : IInGameRunner
{
    const int FirstFloor = 2;

    public InGameOrder Order => InGameOrder.Reading;

    public Updater GetUpdater() => Updater.Batch(
        Updater.CaseOf<InGameRunner.SpawnLoadedMessage>(OnBegun));

    static string[] Finds => Localizer.GetString("INGAME_StageInfoUI_TRAIL").Split('\n');

    Command OnBegun(World world, InGameRunner.SpawnLoadedMessage _)
    {
        var run = Run.Of(world);
        if (MasterData.Dungeon.GetData(run.DungeonId).IsEvent)
            return Command.None;
        return Command.Batch(
        [
            .. Enumerable.Range(FirstFloor, Finds.Length)
                .Where(floor => floor <= run.Floor.DeepestReachFloor && !IsRead(floor))
                .Select(floor => ReadingRunner.InTurn(KeyOf(floor), Render.Just(_ => Tell(floor)))),
        ]);
    }

    void Tell(int floor)
    {
        if (FindOn(floor) is { } find)
            layout.Speech.Say(find);
    }

    /// <summary>
    /// What the party finds when it sets foot on a floor. Nothing where the player has read it, nor far below: nobody
    /// knows how deep he went.
    /// </summary>
    public static string? WordsOn(LargeNumber floor) =>
        floor - FirstFloor >= Finds.Length || IsRead((int)floor) ? null : Finds[(int)floor - FirstFloor];

    /// <summary>The same as news.</summary>
    public static Saying? FindOn(LargeNumber floor)
    {
        if (WordsOn(floor) is not { } words)
            return null;
        var number = (int)floor;
        return new(
            "umbrella", words, Localizer.GetStringFormat("INGAME_StageInfoUI_NEXTFLOOR", floor))
        {
            Turn = Saying.Rank.Urgent, Colour = Skin.Violet.Low, IsImportant = true, IsOver = () => IsRead(number),
            OnRead = () => Preferences.SetInt(KeyOf(number), 1),
        };
    }

    static bool IsRead(int floor) => Preferences.GetInt(KeyOf(floor)) != 0;

    static string KeyOf(int floor) => $"InGame/HasReadTrail{floor}";
}
