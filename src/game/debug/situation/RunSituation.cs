using OSTREL.InGame;

namespace OSTREL.DEBUG;

/// <summary>Puts the run into any room, with whatever the player shall have there.</summary>
public sealed class RunSituation
{
    const string Category = "101_Run";

    /// <param name="Most">Nothing for what may outgrow every other number.</param>
    sealed record Entry(string Name, string Column, int Least, Func<LargeNumber>? Most)
    {
        public string Text { get; set; } = "";

        public bool IsFilled => Text.Length > 0;

        public bool IsRight => LargeNumber.TryParse(Text, out var number) && number == LargeNumber.Floor(number)
            && number >= Least && (Most is null || number <= Most());
    }

    readonly Entry[] entries =
    [
        new("Floor", "current_floor", 1, Setting("FLOOR_MAX")),
        new("Room", "current_room", 1, () => FloorInfoData.ROOMS_PER_FLOOR),
        new("Gold", "gold", 0, null),
        new("Relic points", "ap", 0, null),
        new("Skill points", "skill_point", 0, () => int.MaxValue),
        new("Player's level", "player_level", 1, Setting("PLAYER_LEVEL_MAX")),
        new("MP", "mp", 0, () => int.MaxValue),
    ];

    public IEnumerable<DebugRow> Rows => entries.Select((entry, order) => new DebugText(
        Category, order, entry.Name, () => entry.Text, text => entry.Text = text.Trim(), "as it is"));

    [Row(Category, 9, "Change the run")]
    public void Change()
    {
        var changes = entries.Where(entry => entry.IsFilled).ToArray();
        if (!DebugRunner.IsHere)
            DebugConsole.Tell("Only in the dungeon.");
        else if (Array.Find(changes, entry => !entry.IsRight) is { } wrong)
            DebugConsole.Tell($"{wrong.Name}: a whole number from {wrong.Least}"
                + (wrong.Most is { } most ? $" to {most()}." : " on."));
        else if (changes.Length > 0)
            DebugRunner.Ask(world => Send(Run.Of(world).Id, changes));
    }

    static Func<LargeNumber> Setting(string label) => () => MasterData.GameIntSetting.GetDataByLabel(label);

    void Send(uint run, Entry[] changes)
    {
        var columns = changes.Select(entry => (entry.Column, (object?)entry.Text)).ToArray();
        ServerChange.Ask(cancel => ApiList.UpdateUserDungeon(run, columns, cancel), (object _) =>
        {
            // The next change shall not bring these back.
            foreach (var entry in entries)
                entry.Text = "";
            ServerChange.EnterAnew();
        });
    }
}
