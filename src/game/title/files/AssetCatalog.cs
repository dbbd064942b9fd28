namespace OSTREL.Title;

/// <summary>
/// The large files of the game, by label. This one is complete: they all come with the game. A build that loads them
/// later puts its own in the place of it.
/// </summary>
public class AssetCatalog
{
    public virtual bool IsReachable => true;

    public virtual Task Update(CancellationToken cancel) => Task.CompletedTask;
    public virtual Task<bool> Has(string label) => Task.FromResult(false);

    /// <summary>Bytes that are not on the device yet.</summary>
    public virtual Task<long> MissingBytes(string label) => Task.FromResult(0L);

    /// <param name="onProgress">Hears of the part that has arrived, 0 to 1.</param>
    public virtual Task Download(string label, Action<float> onProgress, CancellationToken cancel) =>
        Task.CompletedTask;

    /// <summary>Whether all downloaded files are gone.</summary>
    public virtual Task<bool> Clear(string label) => Task.FromResult(true);
}
