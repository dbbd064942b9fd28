/*
 * Looks up the race and job of an appearance in the wardrobe, then picks their parts and colours
 * by number to build a HeroLook. Find does this through Pick, which counts from 1 and falls back
 * to the first entry. Some numbers hold two choices, one in the units and one in the tens. An
 * entry may name several parts or tones with spaces between them, which Words splits.
 */
using OSTREL.Generator;

namespace OSTREL.Common;

/// <summary>Turns the numbers of an appearance into parts and colours.</summary>
public sealed class AdventurerLooks(Wardrobe wardrobe)
{
    public AdventurerLooks() : this(Wardrobe.Load()) { }

    /// <summary>A number that the wardrobe does not have gives the first entry, and a line in the log.</summary>
    public HeroLook Find(CharacterModelData.ModelData data)
    {
        var isWoman = data.Sex == "female";
        // FindIndex gives -1 for an unknown race, which the + 1 turns into 0, a number that Pick
        // logs and replaces.
        var race = Pick(
            wardrobe.Races, Array.FindIndex(wardrobe.Races, row => row.Race == data.Race) + 1, data, "race");
        var job = Pick(wardrobe.Jobs, Array.FindIndex(wardrobe.Jobs, row => row.Job == data.Job) + 1, data, "job");
        string One(string[] list, int number, string what) => Pick(list, number, data, what);
        // HeadId 23 means headgear 2 and hair 3; 20 means headgear 2 and, through Math.Max, hair
        // 1; 3 means hair 3 and no headgear.
        var gear = data.HeadId / 10;
        string[] worn =
        [
            race.Head, .. Words(One(race.Hair(isWoman), Math.Max(data.HeadId % 10, 1), "hair")),
            .. gear > 0 ? Words(One(job.Gear, gear, "headgear")) : [],
        ];
        // A face number of 0 is a plain face.
        string[] face =
        [
            .. Words(One(race.Faces(isWoman), Math.Max(data.FaceId % 10, 1), "face")),
            .. data.FaceId >= 10 ? Words(One(wardrobe.Marks, data.FaceId / 10, "mark")) : [],
        ];
        var hair = worn.Any(part => part.StartsWith("beard-")) ? wardrobe.BeardColours : wardrobe.HairColours;
        var hands = Words(One(job.Weapons, data.WeaponId, "weapon"));
        var colours = new Dictionary<string, string>();
        // Each tone reads name=colour, and a later one replaces an earlier one of the same name.
        // FaceColorId 23 gives eye colour 3 and skin 3, while 3 gives eye colour 3 and skin 1.
        foreach (var tone in Words(string.Join(
            ' ', One(job.Colours, Math.Max(data.BodyColorId, 1), "cloth colour"),
            One(wardrobe.WeaponColours, Math.Max(data.WeaponColorId, 1), "weapon colour"),
            "hair=" + One(hair, Math.Max(data.HeadColorId, 1), "hair colour"),
            "eye=" + One(wardrobe.EyeColours, Math.Max(data.FaceColorId % 10, 1), "eye colour"),
            One(race.Skins, data.FaceColorId / 10 + 1, "skin"))))
            colours[tone[..tone.IndexOf('=')]] = tone[(tone.IndexOf('=') + 1)..];
        // Has to wait for the whole loop, since the skin tone comes last.
        colours["hair"] = Apart(colours["hair"], colours["skin"]);
        return new(isWoman, One(job.Bodies, data.BodyId, "body"), worn, face)
        {
            Weapon = hands[0], OffHand = hands.ElementAtOrDefault(1), Colours = colours,
        };
    }

    /// <summary>Hair as brown as the skin would make one lump of a head with its beard and braids.</summary>
    static string Apart(string hair, string skin)
    {
        const int least = 70;
        var (own, below) = (SKColor.Parse(hair), SKColor.Parse(skin));
        var distance = Math.Abs(own.Red - below.Red) + Math.Abs(own.Green - below.Green)
            + Math.Abs(own.Blue - below.Blue);
        // Hair #6b4a2b on skin #7a5a3a differs by 15 + 16 + 15 = 46, less than 70, so it is
        // darkened to #2a1d15.
        return distance >= least ? hair : $"#{own.Red * 2 / 5:x2}{own.Green * 2 / 5:x2}{own.Blue / 2:x2}";
    }

    static string[] Words(string list) => list.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static T Pick<T>(T[] list, int number, CharacterModelData.ModelData data, string what)
    {
        if (number > 0 && number <= list.Length)
            return list[number - 1];
        Log.Error($"No {what} {number} for {data.IconPath}; the first one takes its place.");
        return list[0];
    }
}
