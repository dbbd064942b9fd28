namespace OSTREL.Common;

/// <summary>
/// Portraits by appearance. Whoever asks for one that is being made waits for the same picture. The ones that were not
/// looked at for long are let go: a player may own thousands.
/// </summary>
public sealed class AdventurerIcons
{
    const int Most = 400;

    readonly Dictionary<string, LinkedListNode<(string Key, Task<SKImage> Icon)>> icons = [];
    readonly LinkedList<(string Key, Task<SKImage> Icon)> order = [];

    public bool Has(CharacterModelData.ModelData data) =>
        icons.TryGetValue(data.IconPath, out var known) && known.Value.Icon.IsCompletedSuccessfully;

    public Task<SKImage> Find(CharacterModelData.ModelData data)
    {
        var key = data.IconPath;
        if (icons.Remove(key, out var known))
            order.Remove(known);
        var isUsable = known is { Value.Icon: { IsFaulted: false, IsCanceled: false } };
        var icon = isUsable ? known!.Value.Icon : Make(data);
        icons.Add(key, order.AddLast((key, icon)));
        if (icons.Count > Most)
        {
            icons.Remove(order.First!.Value.Key);
            order.RemoveFirst();
        }
        return icon;
    }

    /// <summary>Some adventurers come with a picture of their own; all others are painted.</summary>
    static async Task<SKImage> Make(CharacterModelData.ModelData data)
    {
        if (!string.IsNullOrEmpty(data.Hash) && GameContext.Current.Find<WebRequest>() is { } web)
            try
            {
                return await web.GetSpriteFromS3(data.Hash);
            }
            catch (Exception fault)
                when (fault is HttpRequestException or InvalidDataException or OperationCanceledException)
            {
                Log.Error($"Not Found Thumbnail From S3: {data.Hash}");
            }
        return await TransparentScreenShotManager.Instance.GetSprite(data);
    }
}
