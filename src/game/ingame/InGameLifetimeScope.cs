using Microsoft.Extensions.DependencyInjection;
using OSTREL.Common;

namespace OSTREL.InGame;

/// <summary>
/// The dungeon and nearly everything that is played in it. Nobody registers anything: the scene finds all
/// <see cref="IInGameRunner"/>s and makes whatever their constructors ask for, each once.
/// </summary>
public sealed class InGameLifetimeScope() : SceneDefinition("InGame")
{
    public override void Configure(IServiceCollection services)
    {
        services.AddSingleton<IPresenter, InGamePresenter>();
        services.AddSingleton<InGameLayout>();
        AddRunners(services, AllRunners, isSeen: true);
    }

    public static IEnumerable<Type> AllRunners =>
        Parts.All.Where(type => type.IsAssignableTo(typeof(IInGameRunner)) && !type.IsAbstract);

    /// <summary>Whether anybody answers to the buttons of this runner. Those that lead nowhere stay hidden.</summary>
    public static bool Has<R>() => typeof(R).IsAssignableTo(typeof(IInGameRunner));

    /// <param name="isSeen">Otherwise all views are replaced by those that show nothing.</param>
    public static void AddRunners(IServiceCollection services, IEnumerable<Type> runners, bool isSeen)
    {
        var parts = new Parts(services, isSeen);
        parts.Add(typeof(InGameRunner));
        foreach (var runner in runners)
        {
            parts.Add(runner);
            services.AddSingleton(all => (IInGameRunner)all.GetRequiredService(runner));
        }
    }

    /// <summary>Follows the constructors from part to part.</summary>
    sealed class Parts(IServiceCollection services, bool isSeen)
    {
        public static readonly Type[] All = typeof(InGameLifetimeScope).Assembly.GetTypes();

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
}
