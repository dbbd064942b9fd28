namespace OSTREL.InGame;

/// <summary>A thing or some boxes in the bag.</summary>
public sealed class InventorySlotUI : Column
{
    /// <param name="Rarity">0 to 4, common first.</param>
    public sealed record Look(string Name, string Icon, int Rarity, string Count)
    {
        /// <summary>It can leave the game as a token.</summary>
        public bool IsToken { get; init; }
        public bool IsNew { get; init; }

        /// <summary>Its dungeon has not opened yet.</summary>
        public bool IsLocked { get; init; }

        /// <summary>Its time is over, and it can be opened.</summary>
        public bool IsReady { get; init; }

        /// <summary>What the party expects in it; empty mostly.</summary>
        public string Trap { get; init; } = "";

        /// <summary>Until it opens.</summary>
        public string Time { get; init; } = "";

        /// <summary>The part of its time that is over.</summary>
        public float Waited { get; init; }
    }

    public const float Picture = 224;

    readonly ItemPicture picture = new(size: Picture);
    readonly Label name = new("", TextStyle.Caption) { Lines = 2, TextAlign = Align.Center, Least = 32 };
    readonly Icon token = new("nft_badge", 60) { Left = 10, Top = 10 };
    readonly Icon locked = new("lock", 84) { Right = 6, Top = 6 };
    readonly Icon trap = new("", 76) { Right = 10, Top = 10 };
    readonly Badge badge = new();
    readonly Chip time = new("", icon: "clock", height: 58) { Left = 14, Bottom = 42 };
    readonly Gauge waited = new(Skin.Jade, height: 28) { Left = 14, Right = 14, Bottom = 14 };
    readonly Label readyText = new("", TextStyle.Caption.Black) { IsOutlined = true, Least = 32 };
    readonly Row ready = new()
    {
        Left = 14, Right = 14, Bottom = 14, Height = 60, Justify = Justify.Center,
        Ground = Skin.Ringed(Skin.Jade.Mid, 30),
    };

    public InventorySlotUI()
    {
        (Gap, Align, SinksIn) = (8, Align.Center, true);
        ready.Children = [readyText];
        Children =
        [
            new Overlay
            {
                Width = Picture, Height = Picture,
                Children = [picture, token, locked, trap, time, waited, ready, badge],
            },
            name,
        ];
    }

    public void Show(Look look)
    {
        (name.Text, picture.Icon, picture.Rarity) = (look.Name, look.Icon, look.Rarity);
        picture.Count = look.Time.Length > 0 || look.IsReady ? "" : look.Count;
        readyText.Text = $"{Localizer.GetString("BOX_READY")} {(look.Count == "×1" ? "" : look.Count)}".TrimEnd();
        trap.Image = look.Trap;
        (token.IsVisible, locked.IsVisible, badge.Count) = (look.IsToken, look.IsLocked, look.IsNew ? -1 : 0);
        (time.Text, waited.Part, ready.IsVisible) = (look.Time, look.Waited, look.IsReady);
        time.IsVisible = waited.IsVisible = look.Time.Length > 0;
    }
}
