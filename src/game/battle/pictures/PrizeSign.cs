namespace OSTREL.InGame;

/// <summary>
/// What has leapt out of a mimic, and how much of it. On the small stage no name fits beside the monster, and the line
/// over the fight says it.
/// </summary>
sealed class PrizeSign : Column
{
    const float Wide = 244, WideWithName = 300, Narrow = 208, NarrowWithoutAmount = 96, IconSize = 56, SmallIcon = 44;

    public PrizeSign(string icon, MimicFind find, bool hasRoom)
    {
        var hasAmount = find.Amount.Length > 0;
        (Padding, Align, IsInert) = ((12, 4, 12, 10), Align.Center, true);
        (Prize, Ground) = (new(icon, hasRoom || !hasAmount ? IconSize : SmallIcon), Skin.Ringed(Skin.Petrol.Low, 32));
        Width = (hasRoom, hasAmount) switch
        {
            (true, true) => Wide,
            (true, false) => WideWithName,
            (false, true) => Narrow,
            (false, false) => NarrowWithoutAmount,
        };
        if (!hasRoom && !hasAmount)
        {
            Children = [Prize];
            return;
        }
        // The name of a thing stands beside it: below it, it would lie on the lid.
        Node first = hasAmount
            ? new Label(find.Amount, hasRoom ? TextStyle.Head : TextStyle.Small.Black)
            {
                Colour = Skin.Brass, Least = hasRoom ? 36 : 26, Shrink = 1,
            }
            : NameOf(find, TextStyle.Small.Bold);
        Children = [new Row { Gap = 8, Justify = Justify.Center, Children = [Prize, first] }];
        // Everybody knows a coin.
        if (hasRoom && hasAmount && !find.IsGold)
            Add(NameOf(find, TextStyle.Caption));
    }

    static Label NameOf(MimicFind find, TextStyle style) => new(find.Thing, style)
    {
        Colour = Skin.White, Lines = 2, Least = 28, Shrink = 1, TextAlign = Align.Center,
    };

    public Icon Prize { get; }
}
