namespace OSTREL.Title;

/// <summary>
/// Where a guest was when he made his account. The title has to sign him in with it, and does so unseen: he finds
/// himself where he was.
/// </summary>
/// <param name="Email">Whoever else signs in meanwhile begins like everybody.</param>
/// <param name="IsForWallet">He was on his way to his wallet, and finds it open.</param>
public sealed record WayBack(string Email, TitleRunner.NextScene Scene, bool IsForWallet);
