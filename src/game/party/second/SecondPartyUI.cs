namespace OSTREL.InGame;

/// <summary>Both parties as they stand now, and the button with which one looks from one to the other.</summary>
public sealed class SecondPartyUI : Column
{
    const int Places = InGameContents.MAX_PARTY_ADVENTURER_NUM;

    public Button GoOn { get; } = new(Localizer.GetString("INGAME_SixLamps_OK"), size: ButtonSize.Large);

    readonly Column first = PartyOf(1), second = PartyOf(2);
    readonly Row gift = Tell(new Icon("urn_ashe", 112), "INGAME_SecondParty_GIFT");
    readonly Label words = new("", TextStyle.Strong.Medium) { TextAlign = Align.Center, Lines = 4 };

    public SecondPartyUI()
    {
        (Gap, Align) = (28, Align.Stretch);
        Children =
        [
            first, second, words,
            Tell(new RoundButton("tab_party", size: 112) { IsInert = true }, "INGAME_SecondParty_VIEW"), gift, GoOn,
        ];
    }

    /// <param name="founder">With whom the second begins.</param>
    /// <param name="members">Of both, by place.</param>
    /// <param name="hasGift">A gift has come to town with the lamp, which nobody would look for there.</param>
    public void Show(string founder, IReadOnlyList<AdventurerData> members, bool hasGift)
    {
        gift.IsVisible = hasGift;
        words.Text = Localizer.GetStringFormat("INGAME_SecondParty_TEXT", founder);
        foreach (var (place, born) in members.Index())
        {
            var head = new ThumbnailUI(160);
            head.Init(born);
            (place < Places ? first : second).Children[^1].Add(head);
        }
    }

    static Row Tell(Node picture, string label) => new()
    {
        Gap = 32, Padding = (40, 24, 40, 32), Ground = Skin.Card,
        Children =
        [
            picture, new Label(Localizer.GetString(label), TextStyle.Body.Bold) { Grow = 1, Shrink = 1, Lines = 3 },
        ],
    };

    static Column PartyOf(int number) => new()
    {
        Gap = 14, Align = Align.Start,
        Children =
        [
            new Label(Localizer.GetStringFormat("INGAME_StageInfoUI_PARTY", number), TextStyle.Strong),
            new Row { Gap = 16 },
        ],
    };
}
