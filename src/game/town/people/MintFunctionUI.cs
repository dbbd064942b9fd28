namespace OSTREL.Town;

/// <summary>The foot of the list while the player chooses who writes a letter of introduction.</summary>
public sealed class MintFunctionUI : Row, IIntroductionView
{
    readonly Place first = new(), second = new();
    readonly Button send = new(Localizer.GetString("TOWN_INTRODUCE"), Skin.Marigold, size: ButtonSize.Large)
    {
        Width = 360,
    };
    readonly Label letters = new("", TextStyle.Strong) { Least = 32 };

    public MintFunctionUI()
    {
        (Gap, Margin) = (20, (0, 28, 0, 0));
        Children =
        [
            first, second,
            new Column { Width = 96, Align = Align.Center, Children = [new Icon("letter", 84), letters] },
            send,
        ];
    }

    public Listenable<Unit> OnIntroduce => send.ToListenable();
    public Listenable<Unit> OnFirst => first.ToListenable();
    public Listenable<Unit> OnSecond => second.ToListenable();

    public void Show(IntroductionLook look)
    {
        first.Show(look.First);
        second.Show(look.Second);
        (letters.Text, letters.Colour) = ($"×{look.Letters}", look.Letters > 0 ? Skin.Text : Skin.Bad);
        IntroductionLook.Show(send, look);
    }

    /// <summary>Somebody who steps back when he is pressed, or room for somebody.</summary>
    sealed class Place : Row
    {
        readonly ThumbnailUI portrait = new(120);
        readonly Slot free = new(120);
        readonly Label name = new("", TextStyle.Small.Black) { Lines = 2, Least = 32, ShrinksFirst = true };
        readonly Label left = new("", TextStyle.Caption) { Colour = Skin.Text2 };
        readonly Row rings;

        public Place()
        {
            (Gap, Grow, Shrink) = (14, 1, 1);
            free.Add(new Icon("plus", 64) { Self = Align.Center });
            rings = new() { Gap = 6, Children = [new Icon("rings", 40), left] };
            Children = [portrait, free, new Column { Gap = 4, Grow = 1, Shrink = 1, Children = [name, rings] }];
        }

        public void Show(IntroductionLook.Sponsor? sponsor)
        {
            (portrait.IsVisible, free.IsVisible, rings.IsVisible) =
                (sponsor is not null, sponsor is null, sponsor is not null);
            (SinksIn, IsEnabled) = (sponsor is not null, sponsor is not null);
            name.Text = sponsor?.Name ?? Localizer.GetString("TOWN_CHOOSE");
            name.Colour = sponsor is null ? Skin.Text2 : Skin.Text;
            if (sponsor is null)
                return;
            portrait.Init(sponsor.Born);
            left.Text = $"{sponsor.Left}/{sponsor.Most}";
        }
    }
}
