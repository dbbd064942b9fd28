namespace OSTREL.InGame;

/// <summary>The top of the screen: what the player owns, and what is worth a word at this moment.</summary>
public interface IPlayerDataView
{
    void Show(PlayerDataLook look);

    /// <summary>Gold flies in.</summary>
    void ShowGain(LargeNumber gold);

    /// <summary>The party has come so many rooms further at once.</summary>
    /// <param name="isShortCut">Otherwise one blow was enough for all of them.</param>
    void ShowSkip(int rooms, bool isShortCut);

    /// <summary>An enemy had so many times the usual gold on him.</summary>
    void ShowJackpot(LargeNumber times);

    /// <param name="icon">A later one with the same icon takes its place.</param>
    void ShowBuff(string icon, int seconds, DateTime since);

    /// <summary>What an enemy's blow has done to the party.</summary>
    /// <param name="isBad">Something has happened to somebody, and the player should know what helps.</param>
    /// <param name="patience">So long it may wait for its turn, in seconds.</param>
    /// <param name="isOver">Whether it has become old news.</param>
    void Say(
        string text, bool isBad = false, float patience = float.PositiveInfinity, Func<bool>? isOver = null);

    Listenable<Unit> OnWalletClick { get; }

    sealed class Unseen : IPlayerDataView
    {
        public void Show(PlayerDataLook look) { }
        public void ShowGain(LargeNumber gold) { }
        public void ShowSkip(int rooms, bool isShortCut) { }
        public void ShowJackpot(LargeNumber times) { }
        public void ShowBuff(string icon, int seconds, DateTime since) { }
        public void Say(string text, bool isBad, float patience, Func<bool>? isOver) { }
        public Listenable<Unit> OnWalletClick => Listenable<Unit>.None;
    }
}

/// <param name="IsTaught">Before that, money among guilds would be a riddle to him.</param>
/// <param name="HasTrade">Before that, a wallet would be one.</param>
public readonly record struct PlayerDataLook(
    LargeNumber Gold, LargeNumber Ut, LargeNumber Matic, bool IsTaught, bool HasTrade = true);
