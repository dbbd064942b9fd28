namespace OSTREL.Title;

/// <summary>
/// What somebody has just chosen for his account. The title signs him in with it, so that he need not type it again. It
/// is kept for this one time, and in memory only.
/// </summary>
sealed record NewAccount(string Email, string Password)
{
    sealed class Place
    {
        public NewAccount? Account;
    }

    public static void Keep(string email, string password) =>
        GameContext.Current.GetOrAdd<Place>().Account = new(email, password);

    public static NewAccount? Take()
    {
        var place = GameContext.Current.GetOrAdd<Place>();
        var account = place.Account;
        place.Account = null;
        return account;
    }
}
