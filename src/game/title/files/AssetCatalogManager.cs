/*
 * Fetches the files under one label through the current AssetCatalog and turns network faults into
 * a logged false. CatalogDownload has to come first: it alone sets the flag without which
 * GetDownloadSize stays at 0. DownloadAsset then brings the files and moves the loading bar along.
 */
namespace OSTREL.Title;

/// <summary>What the title needs of the catalogue: how much is missing, and to get it.</summary>
public sealed class AssetCatalogManager
{
    const string DownloadAssetLable = "Download";
    const long KiloByte = 1000, MegaByte = 1_000_000;

    long downloadSize;
    bool isDownloadLableExist;

    static AssetCatalog Catalog => GameContext.Current.GetOrAdd<AssetCatalog>();

    /// <summary>Whether the catalogue is up to date.</summary>
    public async Task<bool> CatalogDownload(CancellationToken cancel)
    {
        try
        {
            await Catalog.Update(cancel);
            isDownloadLableExist = await Catalog.Has(DownloadAssetLable);
            return true;
        }
        catch (Exception fault) when (fault is IOException or HttpRequestException)
        {
            Log.Error($"The catalogue was not updated. {fault.Message}");
            return false;
        }
    }

    /// <summary>Once something is missing, it stays what the player was told.</summary>
    public async Task<long> GetDownloadSize()
    {
        // Only a size above 0 is remembered; after a 0 the catalogue is asked again, provided it
        // has the label.
        if (downloadSize == 0 && isDownloadLableExist)
            downloadSize = await Catalog.MissingBytes(DownloadAssetLable);
        return downloadSize;
    }

    /// <summary>
    /// Whole-number division drops the rest: 1,999,999 gives "1MB", 999,999 gives "999KB" and 999
    /// gives "0KB".
    /// </summary>
    public static string ConvertDownloadSize(long size) =>
        size >= MegaByte ? $"{size / MegaByte}MB" : $"{size / KiloByte}KB";

    /// <summary>Whether everything has arrived.</summary>
    public async Task<bool> DownloadAsset(LoadingUI loading, CancellationToken cancel)
    {
        // A source of its own lets the progress callback stop the download without cancelling the
        // caller's token.
        using var link = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        loading.SetActive(true);
        loading.SetActiveLoadingBar(true);
        loading.SetText(LoadingUI.Words);
        try
        {
            await Catalog.Download(DownloadAssetLable, part =>
            {
                loading.SetBar(part);
                if (!Catalog.IsReachable)
                    link.Cancel();
            }, link.Token);
            loading.SetBar(1);
            // A download that was cancelled but returned without throwing counts as incomplete
            // too.
            return !link.IsCancellationRequested;
        }
        catch (Exception fault) when (fault is IOException or HttpRequestException or OperationCanceledException)
        {
            Log.Warning($"Not all files have arrived. {fault.Message}");
            return false;
        }
    }

    public Task<bool> ClearDependencyCache() => Catalog.Clear(DownloadAssetLable);
}
