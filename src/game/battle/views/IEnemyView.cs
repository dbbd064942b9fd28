namespace OSTREL.InGame;

/// <summary>
/// The monster that is being fought, with its name, its hit points and the blows that it takes. One at a time.
/// </summary>
public interface IEnemyView
{
    /// <summary>
    /// Ends when nothing lies over the fight any more. A great boss comes once, and a window would take his entrance.
    /// </summary>
    /// <returns>Whether something has lain over it, and is gone.</returns>
    Task<bool> UntilSeen(CancellationToken cancel) => Task.FromResult(false);

    /// <summary>
    /// It comes into the room, and a boss is announced. Ends as soon as it can be hit; it may still be on its way.
    /// </summary>
    Task Enter(EnemyModel enemy);

    /// <summary>It has been beaten and dissolves. Ends when it is gone.</summary>
    Task Die(EnemyDeath death);

    /// <summary>It is gone at once, whatever it was doing.</summary>
    void Remove();

    /// <summary>What is written over it, whenever something of that has changed.</summary>
    void Show(EnemyLook look);

    /// <summary>The player has hit it.</summary>
    void ShowHit(EnemyHit hit);

    /// <summary>Adventurers have hit it. They strike so often that one number stands for several blows.</summary>
    void ShowPartyHit(LargeNumber damage);

    /// <summary>It will strike in so many seconds, and calls the name of its blow.</summary>
    void AnnounceAttack(string name, float seconds);

    /// <summary>It does not wait any longer with the blow that it has called.</summary>
    void Strike();

    /// <summary>The player has struck before it could be hit. It does not mind.</summary>
    void ShowMiss();

    /// <summary>Without a picture: it is there at once and dies in the time that a death takes.</summary>
    sealed class Unseen : IEnemyView
    {
        public Task Enter(EnemyModel enemy) => Task.CompletedTask;
        public Task Die(EnemyDeath death) => Loomwork.Frames.Current.Delay(death.Duration);
        public void Remove() { }
        public void Show(EnemyLook look) { }
        public void ShowHit(EnemyHit hit) { }
        public void ShowPartyHit(LargeNumber damage) { }
        public void AnnounceAttack(string name, float seconds) { }
        public void Strike() { }
        public void ShowMiss() { }
    }
}

/// <param name="Design">The number of its figure.</param>
/// <param name="IsMiniBoss">The boss of an ordinary room. A great boss is a boss and no mini boss.</param>
public readonly record struct EnemyModel(int Design, bool IsBoss, bool IsMiniBoss)
{
    public bool IsGreat => IsBoss && !IsMiniBoss;

    public Meeting Meeting { get; init; }

    /// <summary>If he wins, he comes back with a part of his health.</summary>
    public bool GetsTired { get; init; }

    /// <summary>The party has never got past this room.</summary>
    public bool GuardsNewRoom { get; init; }

    /// <summary>
    /// Nobody strikes it before it has landed, and a great boss takes his time. It belongs to the balance of the game.
    /// </summary>
    public TimeSpan Entrance => TimeSpan.FromSeconds(IsGreat ? 1 : IsBoss ? 0.5 : 0.3);

    /// <summary>Once he has landed, everybody shall see who it is, even if skills sweep him away next.</summary>
    public TimeSpan Pose => TimeSpan.FromSeconds(
        Meeting == Meeting.First ? 2 : IsGreat ? 1.2 : IsBoss && GuardsNewRoom ? 0.5
        : Meeting == Meeting.InPassing ? 1.5 : 0);

    /// <summary>How long he calls out a blow, and then strikes into the air. Nobody may strike him before.</summary>
    public TimeSpan Blow => TimeSpan.FromSeconds(
        Meeting == Meeting.First ? 3 : IsBoss && Meeting == Meeting.InPassing ? 1.6 : 0);
}

/// <param name="HasCoins">Gold bursts from it.</param>
/// <param name="IsGoldenTouch">The gold is that of the golden touch.</param>
/// <param name="HasEventPoints">A treasure mission runs, and it carries points for it.</param>
public readonly record struct EnemyDeath(
    bool IsBoss, bool IsMiniBoss, bool HasCoins, bool IsGoldenTouch, bool HasEventPoints)
{
    public bool IsGreat => IsBoss && !IsMiniBoss;

    /// <summary>
    /// The next enemy waits for it, so it belongs to the balance of the game. An ordinary one still glows when the next
    /// one is called.
    /// </summary>
    public TimeSpan Duration => TimeSpan.FromSeconds(IsBoss ? 0.8 : 0.5);
}

/// <param name="HpShare">Of its full hit points, from 0 to 1.</param>
/// <param name="HasTeleporter">Behind it stands a shortcut.</param>
/// <param name="SecondsLeft">To beat a boss, in tenths. Below 0 there is no limit.</param>
public readonly record struct EnemyLook(
    string Name, float HpShare, LargeNumber Hp, bool IsBoss, bool HasTeleporter, float SecondsLeft)
{
    /// <summary>A great boss comes every seventh room, and has a name plate of his own.</summary>
    public bool IsGreat { get; init; }

    /// <summary>How much of him may be left now for the party to win in time; 0 without a limit.</summary>
    public float Sand { get; init; }
}

/// <param name="IsBlazing">The blaze skill runs.</param>
public readonly record struct EnemyHit(LargeNumber Damage, bool IsCrit, bool IsMirrorBlade, bool IsBlazing)
{
    /// <summary>The stance runs in which every critical blow is deadly.</summary>
    public bool IsFatal { get; init; }
}
