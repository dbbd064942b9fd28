namespace OSTREL.InGame;

/// <summary>
/// What has leapt out of a mimic, and how much of it. On the small stage only its picture fits between the fighters,
/// and the line over the fight says the rest.
/// </summary>
sealed class PrizeSign : Column
{
    const float Wide = 244, WideWithName = 300, Narrow = 96, IconSize = 56;

    public PrizeSign(string icon, MimicFind find, bool hasRoom)
    {
        var hasAmount = find.Amount.Length > 0;
        (Padding, Align, IsInert) = ((12, 4, 12, 10), Align.Center, true);
        (Width, Ground) = (!hasRoom ? Narrow : hasAmount ? Wide : WideWithName, Skin.Ringed(Skin.Petrol.Low, 32));
        Prize = new(icon, IconSize);
        if (!hasRoom)
        {
            Children = [Prize];
            return;
        }
        // The name of a thing stands beside it: below it, it would lie on the lid.
        Node first = hasAmount
            ? new Label(find.Amount, TextStyle.Head) { Colour = Skin.Brass, Least = 36, Shrink = 1 }
            : NameOf(find, TextStyle.Small.Bold);
        Children = [new Row { Gap = 8, Justify = Justify.Center, Children = [Prize, first] }];
        // Everybody knows a coin.
        if (hasAmount && !find.IsGold)
            Add(NameOf(find, TextStyle.Caption));
    }

    static Label NameOf(MimicFind find, TextStyle style) => new(find.Thing, style)
    {
        Colour = Skin.White, Lines = 2, Least = 28, Shrink = 1, TextAlign = Align.Center,
    };

    public Icon Prize { get; }
}
