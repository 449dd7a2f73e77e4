namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Loads and holds all scenes: the start scene, one level, and additive scenes.</summary>
public sealed class SceneKeeper
{
    private const int RootsAFrame = 40;

    private readonly World world;
    private readonly List<Scene> scenes = [];
    private readonly List<SceneLoad> loads = [];

    internal SceneKeeper(World world)
    {
        this.world = world;
        Start = new Scene("Start");
        Kept = new Scene("Kept");
        scenes.Add(Start);
        scenes.Add(Kept);
    }

    public IReadOnlyList<Scene> All => scenes;

    /// <summary>The first scene. It is not a level and is never unloaded.</summary>
    public Scene Start { get; }

    /// <summary>Holds the objects that survive every load.</summary>
    public Scene Kept { get; }

    public Scene? Level { get; private set; }

    internal Scene ForNewObjects => Level ?? Start;

    /// <summary>Loads a scene additively.</summary>
    public SceneLoad Load(string name) => Begin(new SceneLoad(name, isLevel: false));

    /// <summary>Replaces the current level; other scenes stay.</summary>
    public SceneLoad LoadLevel(string name) => Begin(new SceneLoad(name, isLevel: true));

    /// <summary>Loads synchronously; for startup and tests.</summary>
    public Scene LoadNow(string name, bool isLevel = false)
    {
        var load = new SceneLoad(name, isLevel) { Build = world.Content.BeginScene(name) };
        load.Build.Advance(int.MaxValue);
        Activate(load);
        return load.Scene!; // activated in the line above
    }

    /// <summary>Unloads the scene in the next frame, or cancels its pending load.</summary>
    public void Unload(string name)
    {
        bool isThere = IsLoaded(name);
        foreach (var scene in scenes)
            if (scene.Name == name && scene != Start && scene != Kept)
                scene.IsUnloading = true;
        foreach (var load in loads)
            if (load.Name == name && !load.IsDone && load.Scene is null && !isThere)
                load.Fail("unloaded before it had finished loading");
    }

    public bool IsLoaded(string name) => Find(name) is not null;

    public Scene? Find(string name) => scenes.Find(scene => scene.Name == name && !scene.IsUnloading);

    /// <summary>Makes an object survive all scene loads.</summary>
    public void Keep(SceneObject thing) => Move(thing, Kept);

    public void Move(SceneObject thing, Scene scene) => thing.MoveTo(scene);

    internal void Advance()
    {
        EndUnloading();
        bool isLevelDue = true;
        for (int i = 0; i < loads.Count; i++)
        {
            var load = loads[i];
            if (!load.IsDone)
                Advance(load, load.MayActivate && (isLevelDue || !load.IsLevel));
            isLevelDue &= !load.IsLevel;
            if (load.IsDone)
                loads.RemoveAt(i--);
        }
    }

    internal void Close()
    {
        loads.Clear();
        for (int i = scenes.Count - 1; i >= 0; i--)
            scenes[i].End();
        scenes.Clear();
    }

    private SceneLoad Begin(SceneLoad load)
    {
        loads.Add(load);
        return load;
    }

    private void Advance(SceneLoad load, bool mayActivate)
    {
        try
        {
            load.Build ??= world.Content.BeginScene(load.Name);
            bool isBuilt = load.Build.Advance(RootsAFrame);
            load.Progress = SceneLoad.ReadyProgress * load.Build.Share;
            if (isBuilt && mayActivate)
                Activate(load);
        }
        catch (Exception fault)
        {
            load.Fail(fault.Message);
            Log.Error($"scene '{load.Name}' can't be loaded: {(fault is ContentException ? fault.Message : fault)}");
        }
    }

    private void Activate(SceneLoad load)
    {
        load.Build!.Fill(); // a load is built before it is activated
        // from here on Unload, even from a hook, unloads the scene instead of cancelling the load
        var scene = load.Scene = new Scene(load.Name);
        scenes.Add(scene);
        if (load.IsLevel)
        {
            // objects created by the old level's last hooks already belong to the new level
            var old = Level;
            Level = scene;
            if (old is not null)
            {
                old.IsUnloading = true;
                scenes.Remove(old);
                old.End();
            }
        }
        load.Build.Appear(scene);
        load.Progress = 1;
        load.IsDone = true;
    }

    private void EndUnloading()
    {
        for (int i = scenes.Count - 1; i >= 0; i--)
        {
            var scene = scenes[i];
            if (!scene.IsUnloading)
                continue;
            scenes.RemoveAt(i);
            if (scene == Level)
                Level = null;
            scene.End();
        }
    }
}
