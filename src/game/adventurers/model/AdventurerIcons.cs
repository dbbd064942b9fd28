namespace OSTREL.Common;

/// <summary>
/// Portraits by appearance. Whoever asks for one that is being made waits for the same picture. The ones that were not
/// looked at for long are let go: a player may own thousands.
/// </summary>
public sealed class AdventurerIcons
{
    /// <summary>How many portraits are held as they are shown. The others rest, much smaller.</summary>
    const int MostAwake = 48;

    const int Most = 400;

    readonly Dictionary<string, LinkedListNode<Entry>> icons = [];
    readonly LinkedList<Entry> order = [];

    public bool Has(CharacterModelData.ModelData data) =>
        icons.TryGetValue(data.IconPath, out var known) && known.Value.IsPainted;

    public Task<SKImage> Find(CharacterModelData.ModelData data)
    {
        var key = data.IconPath;
        if (icons.Remove(key, out var known))
            order.Remove(known);
        var entry = known is { Value.IsLost: false } ? known.Value : new(key, Make(data));
        icons.Add(key, order.AddLast(entry));
        if (icons.Count > Most)
        {
            icons.Remove(order.First!.Value.Key);
            order.RemoveFirst();
        }
        var tired = order.Last;
        for (var awake = 0; awake < MostAwake; awake++)
            tired = tired?.Previous;
        tired?.Value.Rest();
        return entry.Icon;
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

    sealed class Entry(string key, Task<SKImage> making)
    {
        Task<SKImage>? icon = making;
        RestingPicture? resting;

        public string Key => key;
        public bool IsPainted => resting is not null || icon!.IsCompletedSuccessfully;
        public bool IsLost => icon is { IsFaulted: true } or { IsCanceled: true };
        public Task<SKImage> Icon => icon ?? Task.FromResult(resting!.Image);

        public void Rest()
        {
            if (icon is { IsCompletedSuccessfully: true })
                (resting, icon) = (new(icon.Result), null);
        }
    }
}
