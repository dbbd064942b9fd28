/*
 * Draws one place of a saved party from the Look that its owner hands to Show. The constructor
 * builds the parts once; Show fills them again for each new Look and chooses between the thumbnail
 * and the empty frame by whether the Look has a Born. It also keeps the adventurer's id, which a
 * press on the thumbnail passes to OnChoose.
 */
namespace OSTREL.InGame;

/// <summary>One place of a saved party.</summary>
public sealed class PartyPresetAdventurerSlot : Column
{
    /// <param name="Born">Nobody is saved for the place when this is missing.</param>
    /// <param name="IsFilled">Nobody is saved for the place, but somebody who is free will come.</param>
    /// <param name="IsAtHome">The dungeon makes them stronger.</param>
    public sealed record Look(
        AdventurerData? Born, uint UserAdventurerId, string Name, string Mastery, double Damage, string[] Skills,
        string Status, string StatusTime, bool IsAtHome, bool IsFilled = false)
    {
        /// <summary>
        /// Must stand above Random: static fields are set in the order of the text, and Random
        /// copies Blank.
        /// </summary>
        public static readonly Look Blank = new(null, 0, "", "", 0, [], "", "", IsAtHome: false);
        public static readonly Look Random = Blank with { IsFilled = true };
    }

    readonly ThumbnailUI thumbnail = new(172);
    readonly Slot empty = new(172);
    readonly Icon status = new("", 64) { Right = -10, Bottom = 12 };
    readonly Label statusTime = new("", TextStyle.Caption.Black)
    {
        IsOutlined = true, Colour = Skin.White, Left = 6, Bottom = 18,
    };
    readonly Icon home = new("damage_up", 52) { Right = -10, Top = -8 };
    readonly Label name = new("", TextStyle.Caption)
    {
        Width = 196, Least = 24, TextAlign = Align.Center,
    };
    readonly Number damage = new(TextStyle.Caption.Black);
    readonly Row facts = new() { Gap = 4, Height = 40, Justify = Justify.Center };
    readonly Row skills = new() { Gap = 2, Height = 40, Justify = Justify.Center };

    uint adventurer;

    public PartyPresetAdventurerSlot()
    {
        // Reads the field at the moment of the press, so this one handler serves whoever was shown
        // last.
        thumbnail.OnClick = () => OnChoose?.Invoke(adventurer);
        (Width, Gap, Align) = (200, 4, Align.Center);
        thumbnail.Add(status);
        thumbnail.Add(statusTime);
        thumbnail.Add(home);
        facts.Children = [new Icon("damage", 34), damage];
        Children = [thumbnail, empty, name, facts, skills];
    }

    /// <summary>Hears who was pressed.</summary>
    public Action<uint>? OnChoose { get; init; }

    public void Show(Look look)
    {
        adventurer = look.UserAdventurerId;
        (thumbnail.IsVisible, empty.IsVisible) = (look.Born is not null, look.Born is null);
        (facts.IsVisible, skills.IsVisible) = (look.Born is not null, look.Skills.Length > 0);
        name.Text = look.Born is not null ? look.Name
            : look.IsFilled ? Localizer.GetString("INGAME_PartyPreset_RANDOM") : "";
        if (look.Born is not { } born)
        {
            // The status, its time and the home icon may keep their old values here, since they
            // sit on the thumbnail and are hidden with it.
            empty.Icon = look.IsFilled ? "random" : "";
            return;
        }
        thumbnail.Init(born);
        // Mastery comes as text: "12" gives level 12, while "1", an empty text or one that is no
        // number gives 0.
        thumbnail.Level = int.TryParse(look.Mastery, out var mastery) && mastery > 1 ? mastery : 0;
        damage.Value = look.Damage;
        skills.Children = [.. look.Skills.Select(skill => new Icon(skill, 40))];
        (status.Image, status.IsVisible) = (look.Status, look.Status.Length > 0);
        (statusTime.Text, home.IsVisible) = (look.StatusTime, look.IsAtHome);
    }
}
