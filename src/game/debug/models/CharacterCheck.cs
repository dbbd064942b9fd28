/*
 * Lets a developer put together an appearance from twelve dropdowns and look at it as a model and
 * as an icon. Data turns the chosen positions into model data, and OnClickGenerate loads the model
 * from it, then the icon if the model could be opened. The buttons for attacking and turning act
 * on the view directly and do not load anything.
 */
namespace OSTREL.Common;

/// <summary>A page for developers: picks every number of an appearance, and shows who comes out.</summary>
public sealed class CharacterCheck : Column
{
    /// <summary>
    /// Data takes the entry at the chosen position, and the same array fills the dropdown, so the
    /// two cannot drift apart.
    /// </summary>
    static readonly string[] Races = ["human", "elf", "dwarf", "quessil"];
    static readonly string[] Sexes = ["male", "female"];
    static readonly string[] Jobs = ["fig", "pri", "mag", "thi", "bis", "sam", "lor", "nin"];
    static readonly string[] Rarities = ["common", "rare", "epic", "legend", "genesis"];

    readonly ThreeDCharacterView view = new() { Width = 750, Height = 1000 };
    readonly Picture icon = new() { Width = 260, Height = 260 };
    readonly Dropdown race = new(Races);
    readonly Dropdown sex = new(Sexes);
    readonly Dropdown job = new(Jobs);
    readonly Dropdown rarity = new(Rarities);
    /// <summary>
    /// Lists that start at 1 need a + 1 in Data, because Chosen counts from 0: the entry "1" is
    /// position 0. Those that start at 0 are passed as they are.
    /// </summary>
    readonly Dropdown head = Numbers("Head ", 1, 49);
    readonly Dropdown body = Numbers("Body ", 1, 2);
    readonly Dropdown face = Numbers("Face ", 0, 89);
    readonly Dropdown weapon = Numbers("Weapon ", 1, 4);
    readonly Dropdown hColor = Numbers("Hair colour ", 0, 12);
    readonly Dropdown bColor = Numbers("Clothes ", 0, 10);
    readonly Dropdown fColor = Numbers("Skin, eyes ", 0, 59);
    readonly Dropdown wColor = Numbers("Metal ", 0, 6);
    bool isLoad;

    public CharacterCheck()
    {
        (Gap, Padding, Ground) = (20, 32, Skin.Card);
        Dropdown[] choices = [race, sex, job, rarity, head, body, face, weapon, hColor, bColor, fColor, wColor];
        foreach (var choice in choices)
            choice.Width = 424;
        Children =
        [
            new Row { Wraps = true, Gap = 20, LineGap = 16, Children = choices },
            new Row
            {
                Gap = 20,
                Children =
                [
                    new Button("Generate", Skin.Jade) { OnClick = () => _ = OnClickGenerate() },
                    new Button("Attack", Skin.Azure) { OnClick = view.PlayAttack },
                    new Button("Left", Skin.Cream) { OnClick = () => view.RotateCharacter(30) },
                    new Button("Right", Skin.Cream) { OnClick = () => view.RotateCharacter(-30) },
                ],
            },
            new Row { Gap = 20, Children = [icon, view] },
        ];
    }

    public CharacterModelData.ModelData Data => new(
        Races[race.Chosen], Sexes[sex.Chosen], Jobs[job.Chosen], head.Chosen + 1, body.Chosen + 1, face.Chosen,
        weapon.Chosen + 1, hColor.Chosen, bColor.Chosen, fColor.Chosen, wColor.Chosen, Rarities[rarity.Chosen],
        hash: "");

    /// <summary>Ignored while somebody is on the way.</summary>
    public async Task OnClickGenerate()
    {
        if (isLoad)
            return;
        isLoad = true;
        try
        {
            // Taken once, so that the icon matches the model even if a dropdown is changed during
            // the wait.
            var data = Data;
            if (await view.TryOpen(data))
                icon.Texture = await CharacterModelData.GetIcon(data, CancellationToken.None);
        }
        finally
        {
            // Also reached when loading fails; otherwise Generate would ignore every later click.
            isLoad = false;
        }
    }

    /// <summary>
    /// Both ends are included: 1 to 49 gives 49 entries, and 0 to 12 gives 13.
    /// </summary>
    static Dropdown Numbers(string name, int from, int to) =>
        new([.. Enumerable.Range(from, to - from + 1).Select(number => $"{number}")], prefix: name);
}
