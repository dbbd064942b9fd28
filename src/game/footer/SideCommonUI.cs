namespace OSTREL.InGame;

/// <summary>
/// The round buttons at the right: options, presents, news and the adviser. Presents come to light when a newcomer has
/// been told of them, news when their runner tells how many there are.
/// </summary>
public sealed class SideCommonUI
{
    readonly RoundButton option = new("menu_options") { Name = "Options" };
    readonly RoundButton inbox = new("menu_inbox") { Name = "Presents", IsVisible = false };
    readonly RoundButton notification = new("menu_news") { Name = "News", IsVisible = false };
    readonly RoundButton advice = new("menu_reward") { Name = "Advice" };

    public SideCommonUI(InGameLayout layout)
    {
        foreach (var button in (RoundButton[])[option, inbox, notification, advice])
            layout.RightMenu.Add(button);
    }

    public Listenable<Unit> OnOptionButtonClick => option.ToListenable();
    public Listenable<Unit> OnInboxButtonClick => inbox.ToListenable();
    public Listenable<Unit> OnNotificationButtonClick => notification.ToListenable();
    public Listenable<Unit> OnAdviceClick => advice.ToListenable();

    public void SetInBoxReadMark(int readCount) => inbox.News = readCount;
    public void ShowInbox(bool isOpen) => inbox.IsVisible = isOpen;
    public void SetNotificationReadMark(int readCount) =>
        (notification.News, notification.IsVisible) = (readCount, true);
    public void SetNotificationButtonInteractable(bool interactable) => notification.IsEnabled = interactable;
    public void SetOptionNoticeBatch(bool isActive) => option.News = isActive ? -1 : 0;
    public void ShowAdvice(bool isNew) => advice.News = isNew ? -1 : 0;
}
