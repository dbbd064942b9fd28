using Microsoft.Extensions.DependencyInjection;
using OSTREL.Shared;

namespace OSTREL.Common;

/// <summary>
/// Fills a scene with whatever its runners ask for, each once: follows the constructors from part to part.
/// </summary>
/// <param name="isSeen">Otherwise all views are replaced by those that show nothing.</param>
public sealed class SceneParts(IServiceCollection services, bool isSeen)
{
    static readonly Type[] Own = [.. typeof(Scene).Assembly.GetTypes(), .. typeof(SceneParts).Assembly.GetTypes()];

    public static IEnumerable<Type> All =>
        GameContext.IsRunning && GameContext.Current.Find<Additions>() is { } more ? Own.Concat(more.Types) : Own;

    public static SceneList Scenes() => new(
        from type in All
        where type.IsSubclassOf(typeof(SceneDefinition)) && !type.IsAbstract
        select (SceneDefinition)Activator.CreateInstance(type)!);

    /// <summary>All runners that take part in the loop for which this interface stands.</summary>
    public static IEnumerable<Type> RunnersOf<R>() =>
        All.Where(type => type.IsAssignableTo(typeof(R)) && !type.IsAbstract);

    public void AddRunners<R>(IEnumerable<Type> runners) where R : class
    {
        foreach (var runner in runners)
        {
            Add(runner);
            services.AddSingleton(all => (R)all.GetRequiredService(runner));
        }
    }

    public void Add(Type type)
    {
        if (services.Any(part => part.ServiceType == type) || type.IsGenericType)
            return;
        if (type.IsInterface)
            AddView(type);
        else
        {
            services.AddSingleton(type);
            AddNeedsOf(type);
        }
    }

    /// <summary>
    /// A view has an interface, which brings a view along that shows nothing. That one also steps in when the real
    /// one cannot be built: the game goes on without a picture.
    /// </summary>
    void AddView(Type type)
    {
        var unseen = type.GetNestedType("Unseen")
            ?? throw new InvalidOperationException($"{type.Name} has no view that shows nothing.");
        var view = All.SingleOrDefault(other => other.IsAssignableTo(type) && other.IsClass && other != unseen);
        if (view is null || !isSeen)
        {
            services.AddSingleton(type, unseen);
            return;
        }
        Add(view);
        services.AddSingleton(type, all =>
        {
            try
            {
                return all.GetRequiredService(view);
            }
            catch (Exception fault)
            {
                Log.Error($"{view.Name} cannot be shown. {fault}");
                return Activator.CreateInstance(unseen)!;
            }
        });
    }

    void AddNeedsOf(Type type)
    {
        foreach (var need in type.GetConstructors().Single().GetParameters())
            Add(need.ParameterType);
    }
}
