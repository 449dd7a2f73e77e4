namespace Marchwyn.Tests.Game;

using System.Reflection;
using Marchwyn.AI;
using Marchwyn.Battlefield;
using Marchwyn.Core;
using Marchwyn.Engine.Objects;
using Marchwyn.Environment;
using Marchwyn.SwarmLogic;
using Marchwyn.Tutorial;
using Marchwyn.UI;

/// <summary>Finds controllers that the loaded scenes lack, and listeners that outlive their objects.</summary>
internal static class Wiring
{
    private const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
    private const BindingFlags Members = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>From when on a controller must exist. Each stage also needs those of the stages before it.</summary>
    public enum Stage
    {
        Start,
        Menus,
        Match,

        /// <summary>Only in one dialog.</summary>
        OnDemand,
    }

    /// <summary>Every component with a static Instance that is not listed here must be in the start scene.</summary>
    private static readonly Dictionary<Type, Stage> Stages = new()
    {
        [typeof(AiController)] = Stage.Menus,
        [typeof(BoidPool)] = Stage.Menus,
        [typeof(BoidSpritePool)] = Stage.Menus,
        [typeof(FXPool)] = Stage.Menus,
        [typeof(SpritePool)] = Stage.Menus,

        [typeof(BattlefieldInfo)] = Stage.Match,
        [typeof(CameraShake)] = Stage.Match,
        [typeof(EnvironmentController)] = Stage.Match,
        [typeof(GuiGame)] = Stage.Match,
        [typeof(InputController)] = Stage.Match,
        [typeof(LeaderboardUI)] = Stage.Match,
        [typeof(PowerUpManager)] = Stage.Match,
        [typeof(SwarmGroupController)] = Stage.Match,
        [typeof(SwarmIndicatorController)] = Stage.Match,
        [typeof(SwarmsController)] = Stage.Match,
        [typeof(SwarmSpawnController)] = Stage.Match,
        [typeof(UnitCreator)] = Stage.Match,

        [typeof(ZurazDialogController)] = Stage.OnDemand,
        [typeof(ZurazUIDialog)] = Stage.OnDemand,
    };

    private static Type[] GameTypes => typeof(GameController).Assembly.GetTypes();

    public static IEnumerable<string> MissingControllers(Stage stage) =>
        from type in GameTypes
        where type.IsSubclassOf(typeof(Component)) && Stages.GetValueOrDefault(type) <= stage
        let instance = type.GetProperty("Instance", Statics)
        where instance is not null && !(instance.GetValue(null) as Component).Exists()
        select type.Name;

    /// <summary>The handlers on all static events of the game and the engine.</summary>
    public static IEnumerable<(FieldInfo Event, Delegate Handler)> StaticListeners() =>
        from type in GameTypes.Concat(typeof(Component).Assembly.GetTypes())
        where !type.Name.StartsWith('<') && !type.ContainsGenericParameters
        from field in type.GetFields(Statics)
        where field.FieldType.IsSubclassOf(typeof(Delegate))
        from handler in ((Delegate?)field.GetValue(null))?.GetInvocationList() ?? []
        select (field, handler);

    /// <summary>Raises a static event for the listeners of one class alone.</summary>
    public static void Raise<TListener>(Type owner, string eventName, params object?[] arguments)
    {
        foreach (var (field, handler) in StaticListeners().ToList())
        {
            if (field.DeclaringType == owner && field.Name == eventName && handler.Target is TListener)
                handler.DynamicInvoke(arguments);
        }
    }

    public static IEnumerable<string> DestroyedListeners() =>
        from listener in StaticListeners()
        where BelongsToDestroyed(listener.Handler.Target)
        select $"{listener.Event.DeclaringType}.{listener.Event.Name} holds {listener.Handler.Target}";

    // a lambda or a helper class belongs to the components in its fields
    private static bool BelongsToDestroyed(object? target) =>
        target is Component
            ? IsDestroyed(target)
            : target?.GetType().GetFields(Members).Any(field => IsDestroyed(field.GetValue(target))) == true;

    private static bool IsDestroyed(object? value) => value is Component component && !component.Exists();
}
