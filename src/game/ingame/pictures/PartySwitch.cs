namespace OSTREL.InGame;

/// <summary>
/// The way to another party of the guild. It always says where it leads. When a boss has put people there to sleep, one
/// of them is seen on it, and for how long they sleep: each press makes that shorter.
/// </summary>
sealed class PartySwitch
{
    public const string ButtonName = "PartyChange";

    /// <summary>How long the button keeps its name on the small stage, where fighters need the room.</summary>
    const float SecondsOfName = 5;

    /// <summary>How far the name hangs below the button.</summary>
    const float NameOverhang = 36;

    const float SecondsOfSnore = 1;

    /// <summary>Once everybody is up, a hand may press once more to wake them, and does not want to go there.</summary>
    const double SecondsToStop = 8;

    const string People = "tab_party", Sleeper = "Icon_State_04";

    readonly InGameLayout layout;
    readonly RoundButton button = new(People, size: 96, text: " ") { Name = ButtonName, IsVisible = false };
    readonly Label number = new("", TextStyle.Caption.Black);
    readonly Emitter<Unit> onChange = new(), onWake = new();
    Motion? naming, snoring;
    int fighting;
    bool wantsOther, isCrowded;
    double stopsWaking;

    public PartySwitch(InGameLayout layout)
    {
        this.layout = layout;
        button.OnClick = Press;
        button.Add(new Row
        {
            Right = -12, Top = -12, Height = 48, MinWidth = 48, Padding = (8, 0), Justify = Justify.Center,
            Ground = Skin.Ringed(Skin.Paper, 24), Children = [number],
        });
        layout.AddToLeftMenu(button);
    }

    public Listenable<Unit> OnChange => onChange;

    /// <summary>The player shakes those who sleep in the other party.</summary>
    public Listenable<Unit> OnWake => onWake;

    /// <param name="party">The one that fights; 0 while there is no other.</param>
    /// <param name="hasDoor">On the small stage a name above the door would push it on the fighters.</param>
    public void Show(int party, OtherPartyLook other, bool hasDoor)
    {
        isCrowded = hasDoor;
        if (wantsOther && fighting != party)
            ListParty(party);
        if (fighting > 0 && fighting != party)
            NameForAWhile();
        fighting = party;
        (button.IsVisible, button.IsEnabled) = (party > 0, other.CanChange);
        (number.Text, button.Text) = other.IsAsleep
            ? (Localizer.GetStringFormat("UNIT_SECONDS", other.SecondsAsleep),
                Localizer.GetString("INGAME_StageInfoUI_WAKE"))
            : ($"{other.Number}", Localizer.GetStringFormat("INGAME_StageInfoUI_TOPARTY", other.Number));
        if (other.IsAsleep == (snoring is not null))
            return;
        ShowSleeper(other.IsAsleep);
        if (other.IsAsleep)
            CallForHelp(other.Number);
    }

    void Press()
    {
        if (snoring is not null)
        {
            onWake.Emit();
        }
        else if (layout.Screen!.Time >= stopsWaking)
        {
            wantsOther = true;
            onChange.Emit();
        }
    }

    /// <summary>The button changes clearly, for the player has his eyes on the boss.</summary>
    void ShowSleeper(bool isThere)
    {
        button.Icon = isThere ? Sleeper : People;
        button.Ground = Skin.Disc(isThere ? Skin.Marigold : Skin.Petrol);
        snoring?.Stop();
        naming?.Stop();
        (snoring, button.Scale) = (null, 1);
        stopsWaking = (layout.Screen?.Time ?? 0) + SecondsToStop;
        ShowName(isThere);
        if (isThere)
            snoring = button.Tween(float.PositiveInfinity, Ease.Linear, _ =>
                button.Scale = layout.Screen is { IsCalm: false } screen
                    ? 1 + 0.06f * Ease.Arch((float)(screen.Time / SecondsOfSnore % 1))
                    : 1);
    }

    /// <summary>
    /// Most of the damage may come from there, and nobody looks at a button in the middle of a fight. It is said once.
    /// </summary>
    void CallForHelp(int party)
    {
        var since = snoring;
        layout.Speech.Say(new(Sleeper, Localizer.GetStringFormat("INGAME_SecondParty_HELP", party))
        {
            Turn = Saying.Rank.Urgent, IsOver = () => snoring != since,
        });
    }

    /// <summary>The button keeps its name for a while: nobody should wonder where his friends have gone.</summary>
    void NameForAWhile()
    {
        naming?.Stop();
        naming = button.Tween(SecondsOfName, Ease.Linear, part => ShowName(part < 1));
    }

    /// <summary>On the large stage it always has its name.</summary>
    void ShowName(bool isWanted)
    {
        var hangs = isWanted && !isCrowded && !layout.IsPanelLow;
        button.HasText = hangs || layout.IsPanelLow;
        button.Margin = (0, 0, 0, hangs ? NameOverhang : 0);
    }

    /// <summary>Its people are what the player looks for. What the game shows by itself moves no list.</summary>
    void ListParty(int party)
    {
        wantsOther = false;
        layout.PanelContent.All().OfType<PartyInfoUI>().FirstOrDefault()?.ShowParty(party);
    }
}
