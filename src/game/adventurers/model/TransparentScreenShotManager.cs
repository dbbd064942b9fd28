namespace OSTREL.Common;

/// <summary>How somebody stands for their picture.</summary>
public enum ScreenShotPositionType { Default, Foward, Back }

/// <summary>Takes pictures of adventurers on a transparent ground. As many as are asked for wait in one line.</summary>
public sealed class TransparentScreenShotManager
{
    const int DefaultPixels = 256;

    public static TransparentScreenShotManager Instance =>
        GameContext.Current.GetOrAdd<TransparentScreenShotManager>();

    /// <summary>The default is a portrait; from the front and from behind it is the whole figure.</summary>
    public async Task<SKImage> GetSprite(
        CharacterModelData.ModelData data, ScreenShotPositionType type = ScreenShotPositionType.Default, int w = 0,
        int h = 0)
    {
        var (look, isShiny) = (CharacterModelData.GetLook(data), CharacterModelData.IsShiny(data));
        var (width, height) = (w > 0 ? w : DefaultPixels, h > 0 ? h : DefaultPixels);
        var painting = type == ScreenShotPositionType.Default
            ? await Portraits.PaintLater(look, width, isShiny)
            : await (await Turntable.Make(look, isShiny)).PaintLater(
                width, height, turn: type == ScreenShotPositionType.Back ? 180 : 0, clock: 0);
        return painting.ToImage();
    }
}
