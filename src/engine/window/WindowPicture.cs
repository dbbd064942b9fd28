using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Engine;

/// <summary>
/// What the window shows. Skia draws the interface on the processor, and only what has changed of it, on a sheet that
/// lies over the fight. OpenGL just copies, so no screen waits for its programs to be made, on any machine.
/// </summary>
sealed class WindowPicture : IDisposable
{
    /// <summary>A graphics card swaps two frames. Software OpenGL copies one, so it still holds the last.</summary>
    readonly bool keepsFrame = IsSoftware();
    readonly Shader copy = Raylib.LoadShaderFromMemory(null, Offscreen.CopyShader);
    readonly List<SKRectI> changes = [];
    SKSurface surface = null!;
    FilledCells filled = null!;

    /// <summary>The interface.</summary>
    Offscreen sheet = null!;

    /// <summary>The fight with the interface over it.</summary>
    Offscreen? both;

    /// <summary>The window has a new size, and the screen knows it already.</summary>
    public void Resize(Screen screen, SKSizeI size)
    {
        Free();
        surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        sheet = new(size.Width, size.Height);
        Surround.Draw(surface.Canvas, screen.Assets, size, screen.ToPixels(SKRect.Create(screen.Size)));
        // The window may change twice between two pictures, and what changed on a larger sheet lies beyond this one.
        changes.Clear();
        changes.Add(SKRectI.Create(size));
        filled = new(size);
    }

    /// <param name="isNew">The stage has a new picture.</param>
    /// <returns>How long our own part took, without OpenGL.</returns>
    public TimeSpan Draw(Screen screen, IStage? stage, bool isNew)
    {
        var start = Stopwatch.GetTimestamp();
        screen.DrawChanges(surface.Canvas, changes);
        var own = Stopwatch.GetElapsedTime(start);
        foreach (var change in changes)
            Write(change);
        if (!keepsFrame)
            changes.Add(SKRectI.Create(sheet.Width, sheet.Height));
        var fight = stage is null ? SKRectI.Empty : screen.ToPixels(stage.Area);
        foreach (var change in changes)
        {
            if (!fight.Contains(change))
                sheet.Copy(change, change.Location, target: null);
            isNew |= fight.IntersectsWith(change);
        }
        changes.Clear();
        if (stage is not null && isNew)
            Join(stage, fight);
        return own;
    }

    public void Dispose()
    {
        Free();
        Raylib.UnloadShader(copy);
    }

    unsafe void Write(SKRectI change)
    {
        using var pixels = surface.PeekPixels();
        sheet.Write(change.Top, change.Height, (byte*)pixels.GetPixels() + change.Top * pixels.RowBytes);
        filled.Look(change, (uint*)pixels.GetPixels(), pixels.RowBytes / sizeof(uint));
    }

    void Join(IStage stage, SKRectI fight)
    {
        Offscreen.Stretch(ref both, sheet.Width, fight.Bottom, sheet.Height);
        stage.Show(fight.Location, both);
        both.Begin(fight);
        Raylib.BeginShaderMode(copy);
        foreach (var part in filled.Within(fight))
            Raylib.DrawTextureRec(
                sheet.Texture, new(part.Left, part.Top, part.Width, part.Height), new(part.Left, part.Top),
                Color.White);
        Raylib.EndShaderMode();
        both.End();
        both.Copy(fight, fight.Location, target: null);
    }

    void Free()
    {
        surface?.Dispose();
        sheet?.Dispose();
        both?.Dispose();
        both = null;
    }

    static bool IsSoftware()
    {
        const int renderer = 0x1F01;
        if (!OperatingSystem.IsLinux())
            return false;
        var getName = Marshal.GetDelegateForFunctionPointer<GetName>(Offscreen.Find("glGetString"));
        return Marshal.PtrToStringAnsi(getName(renderer))?.Contains("llvmpipe") ?? false;
    }

    delegate IntPtr GetName(int what);
}
