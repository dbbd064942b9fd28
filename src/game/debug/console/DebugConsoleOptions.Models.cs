/*
 * Collects the parts of a new look and applies them in one go. Each property keeps one part
 * between steps, ModelChange puts them together whenever it is read, and only ExecModelChange
 * hands the result to the run. Until then, stepping through the values changes nothing in the
 * game.
 */
using Job = OSTREL.Database.Master.AdventurerType.Job;
using Race = OSTREL.Database.Master.AdventurerType.Race;
using Sex = OSTREL.Database.Master.AdventurerType.Sex;

namespace OSTREL.DEBUG;

/// <summary>A new look for one of the party, put together by steps.</summary>
public sealed partial class DebugConsoleOptions
{
    const string ModelCategory = "702_AdventurerModelChange";
    const int MinOrder = 1, MaxOrder = 6;

    [Row("701_AdventurerModelChangeInput", 1)]
    public void OpenPopupModelChange()
    {
        // Tools open over the console, so it has to go first or it would stay behind the popup.
        DebugConsole.Hide();
        DebugConsole.Open<PopupModelChangeDebugUI>();
    }

    /// <summary>
    /// The setter relies on this range: only because steps are clamped to it does a step beyond an
    /// end arrive as the same value. The initializer fills the field without going through the
    /// setter, so the start stays 1.
    /// </summary>
    [Row(ModelCategory, 1, "SelectCharacterOrder", Least = MinOrder, Most = MaxOrder)]
    public int ModelChangeSelectCharacterOrder
    {
        get;
        // At 6, plus writes 6 again, and (6, 6) becomes 1. At 1, minus writes 1 again and gives 6.
        // From 3, plus writes 4, which is taken as it is.
        set => field = (field, value) switch
        {
            // Steps do not leave the range, so one that changes nothing was meant to go round.
            (MinOrder, MinOrder) => MaxOrder,
            (MaxOrder, MaxOrder) => MinOrder,
            _ => value,
        };
    } = MinOrder;

    [Row(ModelCategory, 11, "Race")] public Race ModelChangeRace { get; set; } = Race.human;
    [Row(ModelCategory, 12, "Sex")] public Sex ModelChangeSex { get; set; } = Sex.male;
    [Row(ModelCategory, 13, "Job")] public Job ModelChangeJob { get; set; } = Job.fig;
    /// <summary>
    /// Without a range of their own, this number and those below stop at 0 and have no practical
    /// upper end. Nothing here checks that such a model exists.
    /// </summary>
    [Row(ModelCategory, 15, "Head")] public int ModelChangeHead { get; set; } = 1;
    [Row(ModelCategory, 16, "Body")] public int ModelChangeBody { get; set; } = 1;
    [Row(ModelCategory, 17, "Face")] public int ModelChangeFace { get; set; } = 1;
    [Row(ModelCategory, 18, "Weapon")] public int ModelChangeWeapon { get; set; } = 1;
    [Row(ModelCategory, 19, "HeadColor")] public int ModelChangeHeadColor { get; set; }
    [Row(ModelCategory, 20, "BodyColor")] public int ModelChangeBodyColor { get; set; }
    [Row(ModelCategory, 21, "FaceColor")] public int ModelChangeFaceColor { get; set; } = 1;
    [Row(ModelCategory, 22, "WeaponColor")] public int ModelChangeWeaponColor { get; set; }

    /// <summary>What <see cref="ExecModelChange"/> would do now.</summary>
    public ModelChangeInfo ModelChange => new(
        ModelChangeSelectCharacterOrder,
        new(
            $"{ModelChangeRace}", $"{ModelChangeSex}", $"{ModelChangeJob}", ModelChangeHead, ModelChangeBody,
            ModelChangeFace, ModelChangeWeapon, ModelChangeHeadColor, ModelChangeBodyColor, ModelChangeFaceColor,
            ModelChangeWeaponColor, "common", hash: ""),
        (int)ModelChangeRace);

    [Row(ModelCategory, 23)]
    public void ExecModelChange() => InGameDebugRunner.ChangeModels([ModelChange]);
}
