namespace OSTREL.DEBUG;

/// <summary>Changes the looks of the party by a text, which can be kept and used again.</summary>
[Tool("Model change", NeedsRun = true)]
public sealed class PopupModelChangeDebugUI : Window
{
    readonly TextField inputField = new()
    {
        Name = "Models", MaxLength = 4000, Hint = "Order:1, Race:elf, Head:3; Order:2, Weapon:2",
    };
    readonly Label fault = new("", TextStyle.Small) { Colour = Skin.Bad, Lines = 2 };
    readonly Button okButton = new("OK");

    public PopupModelChangeDebugUI() : base("Model change")
    {
        Gap = 24;
        inputField.OnSubmit = okButton.OnClick = Change;
        Body =
        [
            new Label(
                "Order 1 to 6, Race, Sex, Job, Head, Body, Face, Weapon, HeadColor, BodyColor, FaceColor, WeaponColor",
                TextStyle.Small)
            {
                Lines = 3, Colour = Skin.Text2,
            },
            inputField, fault,
            new ButtonRow(new Button("The party now", Skin.Azure) { OnClick = ShowParty }, okButton),
        ];
    }

    void Change()
    {
        (var changes, fault.Text) = InGameDebugRunner.GetModelChangeInfoList(inputField.Text);
        if (fault.Text.Length > 0)
            return;
        InGameDebugRunner.ChangeModels(changes);
        _ = Close();
    }

    void ShowParty() => DebugRunner.Ask(world =>
    {
        var party = string.Join(";\n", InGameDebugRunner.GetModels(world));
        _ = Screen?.Open(new DebugCopyButtonUI("The party now", party));
    });
}
