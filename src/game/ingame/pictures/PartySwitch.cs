namespace OSTREL.InGame;

/// <summary>The way to the guild's other party, and over it the sign of those whom a boss has put to sleep.</summary>
sealed class PartySwitch
{
    /// <summary>Whoever taps once too often, or was on his way to them, does not mean the button below.</summary>
    const float SecondsOfLastTap = 1.5f;

    /// <summary>So long the small stage names the party that has come, before its people have the room again.</summary>
    const float SecondsOfName = 5;

    /// <summary>The name below the button hangs so low.</summary>
    const float NameOverhang = 24;

    readonly InGameLayout layout;
    readonly RoundButton button = new("tab_party", size: 96, text: " ") { Name = "PartyChange", IsVisible = false };
    readonly Emitter<Unit> onChange = new(), onWake = new();
    StatusMark? sleepers;
    Motion? naming;
    int fighting;
    bool wantsOther;

    public PartySwitch(InGameLayout layout)
    {
        this.layout = layout;
        button.OnClick = Press;
        layout.AddToLeftMenu(button);
    }

    public Listenable<Unit> OnChange => onChange;
    public Listenable<Unit> OnWake => onWake;

    /// <param name="party">The one that fights; 0 while there is no other.</param>
    public void Show(int party, bool canChange)
    {
        if (wantsOther && fighting != party)
            ListParty(party);
        if (fighting > 0 && fighting != party)
            NameForAWhile();
        fighting = party;
        (button.IsVisible, button.IsEnabled) = (party > 0, canChange);
        if (sleepers is null)
            NameParty(party);
    }

    /// <summary>Whoever sees sleepers there means them.</summary>
    void Press()
    {
        if (sleepers is not null)
        {
            Wake();
            return;
        }
        wantsOther = true;
        onChange.Emit();
    }

    /// <summary>Their sign lies on the way to them, and takes the taps that would lead there.</summary>
    public void ShowSleepers(uint statusId, float seconds, int inParty)
    {
        if (statusId == 0)
        {
            HideSleepers();
            return;
        }
        sleepers ??= AddSleepers(MasterData.AdventurerStatuses.GetData(statusId).IconName);
        NameParty(inParty);
        sleepers.ShowRest(seconds);
    }

    StatusMark AddSleepers(string icon)
    {
        var mark = new StatusMark(icon, cure: null, hasTail: false)
        {
            Left = layout.LeftMenu.Left - 4, Top = layout.LeftMenu.Top - 4, Name = "Sleepers", Sound = "",
            IsInert = false, OnClick = Wake,
        };
        layout.Add(mark);
        _ = mark.Pop();
        return mark;
    }

    void HideSleepers()
    {
        if (sleepers is { } mark)
            mark.Tween(SecondsOfLastTap, Ease.Linear, part =>
            {
                mark.Opacity = 1 - part;
                if (part >= 1)
                    mark.Parent?.Remove(mark);
            });
        sleepers = null;
        NameParty(fighting);
    }

    void Wake()
    {
        SE.Play(SEType.Select);
        sleepers?.Swell();
        onWake.Emit();
    }

    void NameParty(int party) => button.Text = Localizer.GetStringFormat("INGAME_StageInfoUI_PARTY", party);

    /// <summary>Nobody should wonder where his friends have gone.</summary>
    void NameForAWhile()
    {
        naming?.Stop();
        naming = button.Tween(SecondsOfName, Ease.Linear, part =>
        {
            button.HasText = part < 1 || layout.IsPanelLow;
            button.Margin = (0, 0, 0, part < 1 && !layout.IsPanelLow ? NameOverhang : 0);
        });
    }

    /// <summary>Its people are what the player looks for. What the game shows by itself moves no list.</summary>
    void ListParty(int party)
    {
        wantsOther = false;
        layout.PanelContent.All().OfType<PartyInfoUI>().FirstOrDefault()?.ShowParty(party);
    }
}
