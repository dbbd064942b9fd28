using System.Globalization;

namespace OSTREL.DEBUG;

/// <summary>Another look for one of the six whom the player watches.</summary>
/// <param name="Order">His place, 1 to 6.</param>
public readonly record struct ModelChangeInfo(int Order, CharacterModelData.ModelData ModelData, int RaceIdx)
{
    /// <summary>An entry such as "Order:1,Race:elf,Head:3".</summary>
    public static ModelChangeInfo Read(string entry)
    {
        var (order, race) = (0, AdventurerType.Race.Common);
        var model = new CharacterModelData.ModelData("", "", "", 0, 0, 0, 0, 0, 0, faceColorId: 1, 0, "common", "");
        foreach (var pair in entry.Split(','))
        {
            var parts = pair.Split(':');
            var (key, value) = (parts[0], parts.ElementAtOrDefault(1) ?? "");
            switch (key)
            {
                case "Order": order = Number(); break;
                case "Race": model.Race = $"{race = Named<AdventurerType.Race>()}"; break;
                case "Sex": model.Sex = $"{Named<AdventurerType.Sex>()}"; break;
                case "Job": model.Job = $"{Named<AdventurerType.Job>()}"; break;
                case "Head": model.HeadId = Number(); break;
                case "Body": model.BodyId = Number(); break;
                case "Face": model.FaceId = Number(); break;
                case "Weapon": model.WeaponId = Number(); break;
                case "HeadColor": model.HeadColorId = Number(); break;
                case "BodyColor": model.BodyColorId = Number(); break;
                case "FaceColor": model.FaceColorId = Number(); break;
                case "WeaponColor": model.WeaponColorId = Number(); break;
                default: throw new FormatException($"Invalid Parameter Key : \"{key}\"");
            }

            int Number() => int.TryParse(value, CultureInfo.InvariantCulture, out var number) ? number : throw Fault();
            T Named<T>() where T : struct, Enum =>
                Enum.GetNames<T>().Skip(1).Contains(value) ? Enum.Parse<T>(value) : throw Fault();
            FormatException Fault() => new($"Invalid {key} Value : \"{value}\"");
        }
        return new(order, model, (int)race);
    }

    /// <summary>As it can be read again.</summary>
    public override string ToString() => string.Join(',', Fields.Select(field => $"{field.Key}:{field.Value}"));

    public (string Key, object Value)[] Fields =>
    [
        ("Order", Order), ("Race", ModelData.Race), ("Sex", ModelData.Sex), ("Job", ModelData.Job),
        ("Head", ModelData.HeadId), ("Body", ModelData.BodyId), ("Face", ModelData.FaceId),
        ("Weapon", ModelData.WeaponId), ("HeadColor", ModelData.HeadColorId), ("BodyColor", ModelData.BodyColorId),
        ("FaceColor", ModelData.FaceColorId), ("WeaponColor", ModelData.WeaponColorId),
    ];
}
