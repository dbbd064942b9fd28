/*
 * Holds back news of an unfinished transaction until monitoring has started, then passes it on as
 * TransactionOccurredMessage. One State entity, made by OnStart, carries the flag that both
 * handlers consult. Changes that come too early are dropped, but the start asks the manager for
 * the current transaction and so catches up.
 */
using OSTREL.InGame;

namespace OSTREL.Shared;

/// <summary>Once the screen stands, reminds the game of a transaction that the player has left open.</summary>
public sealed class RetryableTransactionRunner : IInGameRunner
{
    public record struct State(bool IsStarted) : IState;

    /// <summary>The notices are read, or the tutorial keeps them from the player.</summary>
    public readonly record struct StartTransactionMonitoringMessage : IMessage;
    public readonly record struct TransactionChangedMessage(RetryableTransaction Transaction) : IMessage;
    public readonly record struct TransactionOccurredMessage(RetryableTransaction Transaction) : IMessage;

    public InGameOrder Order => InGameOrder.RetryableTransaction;

    public Updater GetUpdater() => Updater.Batch(
        Updater.Init(OnStart),
        Updater.CaseOf<StartTransactionMonitoringMessage>(OnMonitoringStarted),
        Updater.CaseOf<InformationRunner.StartedMessage>((_, _) => Dispatch.Just<StartTransactionMonitoringMessage>()),
        Updater.CaseOf<TransactionChangedMessage>(OnTransactionChanged));

    /// <summary>
    /// Has to run first: without the entity InspectFirst has nothing to set, and IsStarted stays
    /// false.
    /// </summary>
    static Command OnStart(World world)
    {
        world.CreateEntity(new State(IsStarted: false));
        return Command.None;
    }

    static Command OnMonitoringStarted(World world, StartTransactionMonitoringMessage _)
    {
        // The start message can come directly or after InformationRunner.StartedMessage; a second
        // one must not announce the same transaction again.
        if (IsStarted(world))
            return Command.None;
        world.Entities.InspectFirst<State>((ref state) => state.IsStarted = true);
        var open = RetryableTransactionManager.Instance.GetCurrentTransaction();
        return open.IsRetryable ? Dispatch.Just(_ => new TransactionOccurredMessage(open)) : Command.None;
    }

    /// <summary>
    /// Once started, passes on each change without looking at IsRetryable, unlike the check at the
    /// start.
    /// </summary>
    static Command OnTransactionChanged(World world, TransactionChangedMessage message) => IsStarted(world)
        ? Dispatch.Just(_ => new TransactionOccurredMessage(message.Transaction))
        : Command.None;

    static bool IsStarted(World world) => world.Entities.First<State>().WithDefault(default).IsStarted;
}
