namespace OSTREL.InGame;

public sealed partial class PlayerInfoUI
{
    /// <summary>A purchase of levels: none, on its way, or over but not shown yet.</summary>
    public enum ProgressLevelUp { None, Progress, End }
}
