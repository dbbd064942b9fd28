namespace OSTREL.Common;

/// <summary>An adventurer's head in the frame of the rarity. Lamps run round until it is painted.</summary>
public sealed class ThumbnailUI : Overlay
{
    static readonly TimeSpan Glance = TimeSpan.FromSeconds(0.1);

    readonly Portrait portrait;
    readonly LoadingMark loading;
    readonly Icon nft;
    CancellationTokenSource? loads;
    string shown = "";

    public ThumbnailUI(float size = 172)
    {
        (Width, Height) = (size, size);
        portrait = new(size);
        loading = new(size * 0.5f) { Self = Align.Center, IsVisible = false };
        nft = new("nft_badge", size * 0.3f) { Right = 8, Top = 8, IsVisible = false };
        nft.OnClick = () => Screen!.ShowTooltip(nft, new Tooltip("", Localizer.GetString("BAG_TOKEN_WHERE")));
        Children = [portrait, loading, nft];
    }

    /// <summary>The adventurer's level on a pennant; 0 shows none.</summary>
    public int Level { get => portrait.Level; set => portrait.Level = value; }

    /// <summary>Whoever was still being painted here is forgotten.</summary>
    public void Init(AdventurerData adventurer, bool showNftIcon = false)
    {
        portrait.Rarity = Math.Max(adventurer.GetRarityIndex - 1, 0);
        nft.IsVisible = showNftIcon && adventurer.IsNft;
        var look = new CharacterModelData.ModelData(adventurer);
        if (shown == look.IconPath)
            return;
        loads?.Cancel();
        // Nobody is painted who only slides past in a list.
        var patience = shown == "" || CharacterModelData.HasIcon(look) ? TimeSpan.Zero : Glance;
        (loads, shown, portrait.Head) = (new(), look.IconPath, null);
        SetThumbnailActive(false);
        var cancel = loads.Token;
        Frames.Current.Forget(() => Load(look, patience, cancel));
    }

    public void SetThumbnailActive(bool isActive) => loading.IsVisible = !isActive;

    async Task Load(CharacterModelData.ModelData look, TimeSpan patience, CancellationToken cancel)
    {
        try
        {
            if (patience > TimeSpan.Zero)
                await Frames.Current.RealDelay(patience, cancel);
            var icon = await CharacterModelData.GetMaybeIcon(look, cancel);
            if (!icon.TryGet(out var head) || cancel.IsCancellationRequested)
                return;
            portrait.Head = head;
            SetThumbnailActive(true);
        }
        catch (OperationCanceledException) { }
        catch (Exception fault) when (fault is IOException or InvalidDataException)
        {
            Log.Error($"The portrait {look.IconPath} cannot be shown. {fault.Message}");
        }
    }
}
