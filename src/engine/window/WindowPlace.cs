using System.Text.Json;
using Raylib_cs;

namespace Engine;

/// <summary>Where the window stood when the game was last closed, kept in a file of the data folder.</summary>
sealed record WindowPlace(int X, int Y, int Width, int Height)
{
    public static WindowPlace? Read(string? file)
    {
        try
        {
            return file is null ? null : JsonSerializer.Deserialize<WindowPlace>(File.ReadAllBytes(file));
        }
        catch (Exception fault) when (fault is IOException or JsonException or UnauthorizedAccessException)
        {
            return null; // The first start, or a file that somebody touched: the window opens in the middle.
        }
    }

    public void Write(string file)
    {
        try
        {
            File.WriteAllBytes(file + ".new", JsonSerializer.SerializeToUtf8Bytes(this));
            File.Move(file + ".new", file, overwrite: true);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            // A full disk: next time the window opens where it did before.
        }
    }

    public static WindowPlace Now()
    {
        var corner = Raylib.GetWindowPosition();
        return new((int)corner.X, (int)corner.Y, Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
    }

    /// <summary>A monitor may have been unplugged since: enough of the title bar must be within reach.</summary>
    public bool IsReachable()
    {
        var bar = SKRectI.Create(X, Y, Width, 40);
        for (var monitor = 0; monitor < Raylib.GetMonitorCount(); monitor++)
        {
            var corner = Raylib.GetMonitorPosition(monitor);
            var area = SKRectI.Create(
                (int)corner.X, (int)corner.Y, Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
            if (SKRectI.Intersect(area, bar) is { Width: >= 120, Height: >= 20 })
                return true;
        }
        return false;
    }
}
