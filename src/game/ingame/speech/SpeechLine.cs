namespace OSTREL.InGame;

/// <summary>One sentence of the strip, with its sign and perhaps a count. No press stops at it.</summary>
public sealed class SpeechLine : Row
{
    /// <summary>Somebody's head looks out of the line a little.</summary>
    const float FaceSize = 80;

    readonly Icon sign;
    readonly Portrait face = new(FaceSize) { Radius = FaceSize / 2, HasPips = false, IsVisible = false };
    readonly Label name = new("", TextStyle.Small.Black) { Colour = Skin.Brass };
    readonly Label words = new("", TextStyle.Small.Bold) { Colour = Skin.White, Least = 32, Shrink = 1 };
    readonly Label count = new("", TextStyle.Small.Black) { Colour = Skin.Brass };

    public SpeechLine(string icon, SKColor? colour = null)
    {
        (Height, Gap, Padding, Shrink) = (SpeechStrip.LineHeight, 12, (14, 0, 28, 0), 1);
        const float round = SpeechStrip.LineHeight / 2;
        (IsLayer, IsInert, Ground) = (true, true, colour is { } own ? Skin.Ringed(own, round) : Skin.Glassy(round));
        Overhang = FaceSize - SpeechStrip.LineHeight;
        Children = [face, sign = new(icon, 48), name, words, count];
    }

    public string Words => words.Text;

    public string Icon { get => sign.Image; set => sign.Image = value; }

    public SKImage? Face
    {
        set => (face.Head, face.IsVisible, sign.IsVisible) = (value, value is not null, value is null);
    }

    public void Show(string text, string speaker = "", string amount = "")
    {
        foreach (var (label, value) in new[] { (words, text), (name, speaker), (count, amount) })
            (label.Text, label.IsVisible) = (value, value.Length > 0);
    }
}
