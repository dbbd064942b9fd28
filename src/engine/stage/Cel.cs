namespace Engine;

/// <summary>A picture on its way to the screen: painted on any thread, then handed to the canvas.</summary>
sealed class Cel
{
    volatile Painting? painted;
    Sheet sheet;

    public bool IsReady { get; private set; }
    public bool IsWaiting => painted is not null;
    public int Left { get; private set; }
    public int Top { get; private set; }
    public long Bytes => 4L * sheet.Width * sheet.Height;

    public void Put(Painting painting) => painted = painting;

    /// <summary>Returns whether there was something to hand over.</summary>
    public bool Upload(StageCanvas canvas)
    {
        if (painted is not { } painting)
            return false;
        sheet = canvas.Upload(painting);
        (Left, Top, painted, IsReady) = (painting.Left, painting.Top, null, true);
        return true;
    }

    public void Free(StageCanvas canvas)
    {
        if (IsReady)
            canvas.Free(sheet);
        IsReady = false;
    }

    public static implicit operator Sheet(Cel cel) => cel.sheet;
}
