using Microsoft.AspNetCore.Http;

namespace OSTREL.Server;

/// <summary>The server's no. Whatever the call has changed so far is undone, and the player reads why.</summary>
public sealed class Refusal(Reason reason) : Exception(reason.English)
{
    public Reason Reason { get; } = reason;

    /// <summary>For what must be remembered of a no, such as a wrong password.</summary>
    public bool KeepsChanges { get; init; }
}

/// <summary>
/// Why a call is refused: a four-digit code that the client knows how to show, and words for codes it has none for.
/// </summary>
public sealed record Reason(
    string Code, string English, string Japanese, int Status = StatusCodes.Status400BadRequest, string Error = "")
{
    public ErrorResult ToError(string language) =>
        new() { ErrorCode = Code, Message = language.StartsWith("ja") ? Japanese : English, Error = Error };

    /// <summary>Refuses the call for this reason unless the condition holds.</summary>
    public void Unless([System.Diagnostics.CodeAnalysis.DoesNotReturnIf(false)] bool condition)
    {
        if (!condition)
            throw new Refusal(this);
    }
}
