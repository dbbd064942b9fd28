using Engine;

namespace OSTREL.Common;

/// <summary>
/// Portraits by appearance. Whoever asks for one that is being painted waits for the same picture. The ones that were
/// not looked at for long are let go: a player may own thousands.
/// </summary>
public sealed class AdventurerIcons(Func<HeroLook, int, Task<Painting>> paint)
{
    /// <summary>Sharp on the largest portrait in a full-size window.</summary>
    const int Pixels = 256;
    const int Most = 400;

    readonly Dictionary<string, LinkedListNode<(string Key, Task<SKImage> Icon)>> icons = [];
    readonly LinkedList<(string Key, Task<SKImage> Icon)> order = [];

    public AdventurerIcons() : this((look, size) => Portraits.PaintLater(look, size)) { }

    public Task<SKImage> Find(CharacterModelData.ModelData data)
    {
        var key = data.IconPath;
        if (icons.Remove(key, out var known))
            order.Remove(known);
        var isUsable = known is { Value.Icon: { IsFaulted: false, IsCanceled: false } };
        var icon = isUsable ? known!.Value.Icon : Paint(data);
        icons.Add(key, order.AddLast((key, icon)));
        if (icons.Count > Most)
        {
            icons.Remove(order.First!.Value.Key);
            order.RemoveFirst();
        }
        return icon;
    }

    async Task<SKImage> Paint(CharacterModelData.ModelData data) =>
        (await paint(CharacterModelData.GetLook(data), Pixels)).ToImage();
}
