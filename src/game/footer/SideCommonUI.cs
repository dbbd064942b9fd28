namespace OSTREL.InGame;

/// <summary>
/// The adviser, and a menu with presents, news and options: so the fight below them stays free. Presents come to light
/// when a newcomer has been told of them, news when their runner tells how many there are.
/// </summary>
public sealed class SideCommonUI
{
    public const string AdviceButton = "Advice", MenuButton = "Menu";

    readonly SideMenuRow inbox = new("menu_inbox", "INGAME_InboxListUI_TITLE") { Name = "Presents", IsVisible = false };
    readonly SideMenuRow notification = new("menu_news", "INGAME_InformationListUI_TITLE")
    {
        Name = "News", IsVisible = false,
    };
    readonly SideMenuRow option = new("menu_options", "INGAME_OptionMainUI_OPTION") { Name = "Options" };
    readonly RoundButton advice = new("menu_reward", size: InGameLayout.ToolSize) { Name = AdviceButton };
    readonly RoundButton menu = new("menu", size: InGameLayout.ToolSize) { Name = MenuButton };

    public SideCommonUI(InGameLayout layout)
    {
        var rows = new Column
        {
            MinWidth = 540, Gap = 16, Padding = (32, 32, 32, 40), Ground = Skin.Leaf,
            Children = [inbox, notification, option],
        };
        menu.OnClick = () => menu.Screen!.ShowMenu(menu, rows);
        layout.RightMenu.Add(advice);
        layout.RightMenu.Add(menu);
    }

    public Listenable<Unit> OnOptionButtonClick => option.ToListenable();
    public Listenable<Unit> OnInboxButtonClick => inbox.ToListenable();
    public Listenable<Unit> OnNotificationButtonClick => notification.ToListenable();
    public Listenable<Unit> OnAdviceClick => advice.ToListenable();

    /// <summary>Some that the player has not taken yet.</summary>
    public bool HasPresents => inbox.News > 0;

    public void SetInBoxReadMark(int readCount)
    {
        inbox.News = readCount;
        CountNews();
    }

    public void ShowInbox(bool isOpen)
    {
        inbox.IsVisible = isOpen;
        CountNews();
    }

    public void SetNotificationReadMark(int readCount)
    {
        (notification.News, notification.IsVisible) = (readCount, true);
        CountNews();
    }

    public void SetNotificationButtonInteractable(bool interactable) => notification.IsEnabled = interactable;
    public void SetOptionNoticeBatch(bool isActive) => option.News = isActive ? Badge.AtLeisure : 0;
    public void ShowAdvice(bool isNew) => advice.News = isNew ? -1 : 0;

    /// <summary>
    /// Presents and notices wait for as long as the player likes. The mark at the options stays for a guest's whole
    /// life, and would soon call for nothing.
    /// </summary>
    void CountNews() =>
        menu.News = (inbox.IsVisible && inbox.News > 0) || notification.News > 0 ? Badge.AtLeisure : 0;
}
