namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>Loads and holds all scenes: the start scene, one level, and additive scenes.</summary>
public sealed class SceneSystem
{
    private const int RootsPerFrame = 40;

    private readonly World world;
    private readonly List<Scene> scenes = [];
    private readonly List<SceneLoad> loads = [];

    internal SceneSystem(World world)
    {
        this.world = world;
        Start = new Scene("Start");
        Persistent = new Scene("Persistent");
        scenes.Add(Start);
        scenes.Add(Persistent);
    }

    public IReadOnlyList<Scene> All => scenes;

    /// <summary>The first scene. It is not a level and is never unloaded.</summary>
    public Scene Start { get; }

    /// <summary>Holds the objects that survive every load.</summary>
    public Scene Persistent { get; }

    public Scene? Level { get; private set; }

    internal Scene DefaultScene => Level ?? Start;

    /// <summary>Loads a scene additively.</summary>
    public SceneLoad Load(string name) => Enqueue(new SceneLoad(name, isLevel: false));

    /// <summary>Replaces the current level; other scenes stay.</summary>
    public SceneLoad LoadLevel(string name) => Enqueue(new SceneLoad(name, isLevel: true));

    /// <summary>Loads synchronously; for startup and tests.</summary>
    public Scene LoadNow(string name, bool isLevel = false)
    {
        var load = new SceneLoad(name, isLevel) { Builder = world.Content.CreateSceneBuilder(name) };
        load.Builder.Advance(int.MaxValue);
        Activate(load);
        return load.Scene!; // activated in the line above
    }

    /// <summary>Unloads the scene in the next frame, or cancels its pending load.</summary>
    public void Unload(string name)
    {
        bool isLoaded = IsLoaded(name);
        foreach (var scene in scenes)
            if (scene.Name == name && scene != Start && scene != Persistent)
                scene.IsUnloading = true;
        foreach (var load in loads)
            if (load.Name == name && !load.IsDone && load.Scene is null && !isLoaded)
                load.Fail("unloaded before it had finished loading");
    }

    public bool IsLoaded(string name) => Find(name) is not null;

    public Scene? Find(string name) => scenes.Find(scene => scene.Name == name && !scene.IsUnloading);

    /// <summary>Makes an object survive all scene loads.</summary>
    public void MakePersistent(SceneObject obj) => Move(obj, Persistent);

    public void Move(SceneObject obj, Scene scene) => obj.MoveTo(scene);

    internal void Advance()
    {
        FinishUnloading();
        bool isFirstLevel = true;
        for (int i = 0; i < loads.Count; i++)
        {
            var load = loads[i];
            if (!load.IsDone)
                Advance(load, load.CanActivate && (isFirstLevel || !load.IsLevel));
            isFirstLevel &= !load.IsLevel;
            if (load.IsDone)
                loads.RemoveAt(i--);
        }
    }

    internal void Close()
    {
        loads.Clear();
        for (int i = scenes.Count - 1; i >= 0; i--)
            scenes[i].DestroyAll();
        scenes.Clear();
    }

    private SceneLoad Enqueue(SceneLoad load)
    {
        loads.Add(load);
        return load;
    }

    private void Advance(SceneLoad load, bool mayActivate)
    {
        try
        {
            load.Builder ??= world.Content.CreateSceneBuilder(load.Name);
            bool isBuilt = load.Builder.Advance(RootsPerFrame);
            load.Progress = SceneLoad.ReadyProgress * load.Builder.Progress;
            if (isBuilt && mayActivate)
                Activate(load);
        }
        catch (Exception exception)
        {
            load.Fail(exception.Message);
            string reason = exception is ContentException ? exception.Message : exception.ToString();
            Log.Error($"scene '{load.Name}' can't be loaded: {reason}");
        }
    }

    private void Activate(SceneLoad load)
    {
        load.Builder!.Populate(); // a load is built before it is activated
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
                old.DestroyAll();
            }
        }
        load.Builder.Activate(scene);
        load.Progress = 1;
        load.IsDone = true;
        // most of what was allocated stays for long: sorting it now spares a pause of 20 ms in the middle of play
        if (world.TextureBaker is not null)
            GC.Collect(1, GCCollectionMode.Forced, blocking: true);
    }

    private void FinishUnloading()
    {
        for (int i = scenes.Count - 1; i >= 0; i--)
        {
            var scene = scenes[i];
            if (!scene.IsUnloading)
                continue;
            scenes.RemoveAt(i);
            if (scene == Level)
                Level = null;
            scene.DestroyAll();
        }
    }
}
