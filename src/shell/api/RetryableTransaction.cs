using System.Globalization;

namespace OSTREL.Common;

/// <summary>What the player has paid for and not yet decided. Every answer of the server tells of it.</summary>
public sealed record RetryableTransaction(
    RetryableTransaction.TransactionStatus Status = default, RetryableTransaction.TransactionType Type = default,
    uint Id = 0)
{
    public const string HeaderKeyStatus = "retryable_transaction_status";
    public const string HeaderKeyType = "retryable_transaction_type";
    public const string HeaderKeyId = "retryable_transaction_id";

    public enum TransactionStatus { Empty, Started }
    public enum TransactionType { None, UpdateUserAdventurerPassiveSkillTransaction }

    public bool IsRetryable => Status == TransactionStatus.Started;

    /// <summary>What these headers say. Without a word on it, all stays as it was.</summary>
    public RetryableTransaction UpdateFromHeaders(IReadOnlyDictionary<string, string> headers)
    {
        if (!Enum.TryParse<TransactionStatus>(headers.GetValueOrDefault(HeaderKeyStatus), true, out var status))
            return this;
        if (status != TransactionStatus.Started)
            return new();
        var isSkillChange = headers.GetValueOrDefault(HeaderKeyType, "").Equals(
            "update_user_adventurer_passive_skill_transaction", StringComparison.OrdinalIgnoreCase);
        _ = uint.TryParse(headers.GetValueOrDefault(HeaderKeyId), CultureInfo.InvariantCulture, out var id);
        return new(
            status,
            isSkillChange ? TransactionType.UpdateUserAdventurerPassiveSkillTransaction : TransactionType.None, id);
    }

    public override string ToString() => IsRetryable
        ? $"Status: {Status}, Type: {Type}, ID: {Id}"
        : $"Status: {Status} (Not retryable)";
}
