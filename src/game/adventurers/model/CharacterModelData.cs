using OSTREL.Generator;

namespace OSTREL.Common;

/// <summary>
/// Shows adventurers as the numbers of their appearance want it: in a battle, in a window, as a portrait.
/// </summary>
public static partial class CharacterModelData
{
    static AdventurerIcons Icons => GameContext.Current.GetOrAdd<AdventurerIcons>();
    static AdventurerLooks Looks => GameContext.Current.GetOrAdd<AdventurerLooks>();

    /// <summary>For <see cref="Battle.Hire"/> and <see cref="Turntable"/>.</summary>
    public static HeroLook GetLook(ModelData data) => Looks.Find(data);

    public static bool IsShiny(ModelData data) => data.Rarity == "genesis";

    /// <summary>A figure that can be shown at once. Nothing if it was cancelled meanwhile.</summary>
    public static async Task<Maybe<Turntable>> InstanceCharacter(
        ModelData data, CancellationToken cancel, bool isGenerateIcon)
    {
        var look = GetLook(data);
        var figure = await Turntable.Make(look, IsShiny(data));
        if (cancel.IsCancellationRequested)
            return Maybe.Nothing;
        if (isGenerateIcon)
            await GetIcon(data, cancel);
        return figure;
    }

    /// <summary>Head and shoulders on a transparent ground.</summary>
    public static Task<SKImage> GetIcon(ModelData data, CancellationToken cancel) => Icons.Find(data).WaitAsync(cancel);

    /// <summary>Whether the portrait is there at once.</summary>
    public static bool HasIcon(ModelData data) => Icons.Has(data);

    /// <summary>The portrait, or nothing if it was cancelled before it began.</summary>
    public static async Task<Maybe<SKImage>> GetMaybeIcon(ModelData data, CancellationToken cancel) =>
        cancel.IsCancellationRequested ? Maybe.Nothing : await GetIcon(data, cancel);

    public static ModelData CreateModelData(this GeneratorData.GenerateAdventurerData data) => new(
        data.Race, data.Sex, data.Job, data.HeadId, data.BodyId, data.FaceId, data.WeaponId, data.HeadColorId,
        data.BodyColorId, data.FaceColorId, data.WeaponColorId, data.Rarity, data.Hash);
}
