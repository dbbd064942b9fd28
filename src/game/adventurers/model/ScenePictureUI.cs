namespace OSTREL.Common;

/// <summary>One of our painted scenes. Until it is painted the loading mark keeps its place.</summary>
public sealed class ScenePictureUI : Overlay
{
    /// <param name="key">Of <see cref="ScenePictures"/>.</param>
    public ScenePictureUI(string key, float height)
    {
        var picture = new Picture { Left = 8, Right = 8, Top = 8, Bottom = 8 };
        var waiting = new LoadingMark { Self = Align.Center };
        (Height, Ground) = (height, Skin.Ringed(Skin.Deep, 32, 8));
        Children = [waiting, picture, new Icon(ScenePictures.IconOf(key), 150) { Right = 24, Bottom = 24 }];
        Frames.Current.Forget(async () =>
        {
            picture.Texture = await ScenePictures.Get(key);
            waiting.IsVisible = false;
        });
    }
}
