namespace OSTREL.InGame;

/// <summary>What an offer will cost others, and the player: of one, and of all. Then what is left for him.</summary>
public sealed class BillUI : Column
{
    readonly Sum price = new("MARKET_SELL_TOTAL"), fee = new("MARKET_SELL_FEE", isNote: true),
        rest = new("MARKET_SELL_REST");

    public BillUI()
    {
        (Gap, Padding, Ground) = (10, (32, 22, 32, 26), Skin.Well);
        Children = [price, fee, rest];
    }

    /// <param name="share">The part of the price that the market keeps.</param>
    public void Show(string currency, LargeNumber each, float share, int quantity)
    {
        price.Show(currency, each, quantity, isFee: false);
        fee.Show(currency, each * share, quantity, isFee: true);
        rest.Show(currency, each * quantity - each * share * quantity, quantity: 1, isFee: true, isBrief: true);
    }

    sealed class Sum : Row
    {
        readonly Label each = new("", TextStyle.Small) { Colour = Skin.Text2 };
        readonly Icon token = new("", 56);
        readonly Label total;

        /// <param name="isNote">Smaller than the others.</param>
        public Sum(string label, bool isNote = false)
        {
            Gap = 16;
            total = new("", isNote ? TextStyle.Small : TextStyle.Strong);
            var name = new Label(Localizer.GetString(label), isNote ? TextStyle.Small : TextStyle.Body)
            {
                Grow = 1, Least = 34,
            };
            if (isNote)
                (name.Colour, total.Colour, token.Width, token.Height) = (Skin.Text2, Skin.Text2, 40, 40);
            Children = [name, each, token, total];
        }

        /// <param name="isBrief">Without noughts that say nothing, but never with fewer than two decimals.</param>
        public void Show(string currency, LargeNumber one, int quantity, bool isFee, bool isBrief = false)
        {
            token.Image = currency;
            each.Text = quantity > 1 ? $"{ShopLooks.TextOf(one, isFee)} ×{quantity}" : "";
            var sum = ShopLooks.TextOf(one * quantity, isFee);
            total.Text = isBrief && sum.Contains('.') ? sum[..^2] + sum[^2..].TrimEnd('0') : sum;
        }
    }
}
