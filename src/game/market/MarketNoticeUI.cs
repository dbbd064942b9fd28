namespace OSTREL.InGame;

/// <summary>Why guests cannot trade, and the way to an account: a stall with goods, but without a name.</summary>
public sealed class MarketNoticeUI : Column
{
    /// <summary>What guilds sell each other, shelf by shelf.</summary>
    static readonly string[][] Goods =
    [
        ["job_mag", "job_fig", "job_lor", "job_sam"], ["box_lucky", "key_gold", "shard_epic", "umbrella"],
        ["glove", "box_timed", "plug", "shard_kinship"],
    ];

    readonly Button register = new(Localizer.GetString("MARKET_GUEST_REGISTER"), size: ButtonSize.Large)
    {
        Width = 640, Self = Align.Center,
    };

    MarketNoticeUI()
    {
        (Margin, Padding, Gap, Ground) = ((32, 12), (48, 0, 48, 64), 36, Skin.Card);
        Children =
        [
            new Overlay { Height = 150, Margin = (-48, 0), Ground = Skin.Awning(Skin.Jade) },
            .. Goods.Select(shelf => new Row
            {
                Justify = Justify.Center, Gap = 96, Padding = (0, 0, 0, 22), Ground = Skin.Shelf,
                Children = [.. shelf.Select(icon => new Icon(icon, 170))],
            }),
            new Label(Localizer.GetString("MARKET_GUEST_TITLE"), TextStyle.Title)
            {
                TextAlign = Align.Center, Lines = 2,
            },
            new Label(Localizer.GetString("MARKET_GUEST_TEXT"), TextStyle.Body)
            {
                TextAlign = Align.Center, Lines = 5, Colour = Skin.Slate,
            },
            register,
        ];
    }

    /// <summary>Puts it in the place of the page.</summary>
    public static Command Show(Column page)
    {
        var notice = new MarketNoticeUI();
        page.Children = [notice];
        return Dispatch.OnEvent(notice.register.ToListenable(), _ => new OptionUIRunner.OpenAccountMigrationMessage());
    }
}
