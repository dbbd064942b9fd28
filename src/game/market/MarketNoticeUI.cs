namespace OSTREL.InGame;

/// <summary>Why guests cannot trade, and the way to an account.</summary>
public sealed class MarketNoticeUI : Column
{
    readonly Button register = new(Localizer.GetString("MARKET_GUEST_REGISTER"), size: ButtonSize.Large)
    {
        Self = Align.Center,
    };

    MarketNoticeUI()
    {
        (Margin, Padding, Gap, Ground) = ((32, 12), (48, 48, 48, 56), 28, Skin.Card);
        Children =
        [
            new Icon("sell", 150) { Self = Align.Center },
            new Label(Localizer.GetString("MARKET_GUEST_TITLE"), TextStyle.Title) { TextAlign = Align.Center, Lines = 2 },
            new Label(Localizer.GetString("MARKET_GUEST_TEXT"), TextStyle.Body)
            {
                TextAlign = Align.Center, Lines = 5, Colour = Skin.Text2,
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
