using System.Reflection;
using Loomwork;

namespace Tests;

/// <summary>Everything that ApiList can ask, each with the simplest arguments that it takes.</summary>
static class Operations
{
    public static IReadOnlyList<(string Name, Func<Task<ApiResult>> Call)> All { get; } =
    [
        .. typeof(ApiList).GetMethods(BindingFlags.Public | BindingFlags.Static | BindingFlags.DeclaredOnly)
            .Where(method => method.ReturnType == typeof(Task<ApiResult>))
            .Select(method => (method.Name, new Func<Task<ApiResult>>(() => (Task<ApiResult>)method.Invoke(
                null, [.. method.GetParameters().Select(parameter => Simplest(parameter.ParameterType))])!))),
    ];

    static object? Simplest(Type type) =>
        type == typeof(uint) ? 1u
        : type == typeof(int) ? 1
        : type == typeof(string) ? "a"
        : type == typeof(object) ? 1.0 // what a recovery costs, paid in UT
        : type == typeof(LargeNumber) ? (LargeNumber)1
        : type == typeof(Command) ? Command.None
        : type == typeof(BCGExternalTransferReadyRequest) ? new BCGExternalTransferReadyFTRequest()
        : type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0)
        : Activator.CreateInstance(type);
}
