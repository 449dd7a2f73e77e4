/*
 * Holds the systems that a world drives, with their set-up and shutdown. Those that need neither
 * the settings nor the world are created with it; BuildSystems, called by the constructor, makes
 * the others. Dispose calls CloseSystems after closing the scenes, so work that objects schedule
 * while being destroyed is cleared as well.
 */
namespace Marchwyn.Engine.Runtime;

using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Audio;
using Marchwyn.Engine.BehaviourTrees;
using Marchwyn.Engine.Cameras;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Input;
using Marchwyn.Engine.Lettering;
using Marchwyn.Engine.Physics;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Routines;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Engine.Tweening;
using Marchwyn.Engine.UI;

public sealed partial class World
{
    private VectorFont? font;

    internal Clock Clock { get; } = new();
    internal HookLists Hooks { get; } = new();
    internal DelayedDestruction DelayedDestruction { get; } = new();
    internal PositionInterpolator Interpolator { get; } = new();
    internal RoutineRunner Routines { get; } = new();
    internal DelayedCalls Calls { get; } = new();
    internal TweenRunner Tweens { get; } = new();
    internal AnimationRunner Animations { get; } = new();

    public InputState Input { get; } = new();
    public FrameStats Stats { get; } = new();
    public TreeManager Trees { get; } = new();
    public SceneSystem Scenes { get; private set; }
    public ContentLibrary Content { get; private set; }
    public ContactSpace Contacts { get; } = new();
    public VisibilityTracker Visibility { get; } = new();
    public WidgetSystem Widgets { get; private set; }
    public SpriteLibrary Sprites { get; private set; }
    public Mixer Mixer { get; } = new();
    public SoundLibrary Sounds { get; private set; }

    /// <summary>The font; its metrics are the same with and without a window.</summary>
    public VectorFont Font => font ??= LoadFont();

    private void BuildSystems()
    {
        // Without a seed in the settings, the tick count varies the shared numbers from run to
        // run, while the cosmetic ones start from 0 either way.
        RandomNumbers.Shared.Seed(Settings.Seed ?? Environment.TickCount);
        RandomNumbers.Cosmetic.Seed(0);
        Preferences.Open(Settings.PlayerFolder);
        Texts.Load(Settings.ContentFolder);
        Sprites = new SpriteLibrary(Settings.ContentFolder);
        Content = new ContentLibrary(Settings);
        Sounds = new SoundLibrary(Settings.ContentFolder, Mixer);
        // The last two receive the world itself, so they come after the libraries, whose
        // properties are set by then.
        Scenes = new SceneSystem(this);
        Widgets = new WidgetSystem(this);
    }

    /// <summary>
    /// Without a content folder or a skeleton file, the font is built on a new SkeletonFile, so a
    /// world without content can still use it.
    /// </summary>
    private VectorFont LoadFont() =>
        Settings.ContentFolder is { } folder && File.Exists(SkeletonFile.GetPath(folder))
            ? VectorFont.Load(folder)
            : new VectorFont(new SkeletonFile());

    private void CloseSystems()
    {
        Routines.Clear();
        Calls.Clear();
        Tweens.Clear();
        Sounds.Close();
        // Texts and Preferences are reached through their types and outlive this world, so both
        // are detached from its folders.
        Texts.Load(null);
        Preferences.Open(null);
    }
}
