namespace Marchwyn.Engine.SceneManagement;

using Marchwyn.Engine.Content;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;

/// <summary>All scenes of the game: the start scene, one level, and what was loaded beside them.</summary>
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

    /// <summary>The scene with which the program begins. It is no level and stays.</summary>
    public Scene Start { get; }

    /// <summary>Where objects live that survive every load.</summary>
    public Scene Kept { get; }

    public Scene? Level { get; private set; }

    internal Scene ForNewObjects => Level ?? Start;

    /// <summary>Brings a scene in beside those that are there.</summary>
    public SceneLoad Load(string name) => Begin(new SceneLoad(name, isLevel: false));

    /// <summary>Replaces the present level, and nothing else.</summary>
    public SceneLoad LoadLevel(string name) => Begin(new SceneLoad(name, isLevel: true));

    /// <summary>Loads at once, within the call; for the program's start and for tests.</summary>
    public Scene LoadNow(string name, bool isLevel = false)
    {
        var load = new SceneLoad(name, isLevel) { Build = world.Content.BeginScene(name) };
        load.Build.Advance(int.MaxValue);
        Activate(load);
        return load.Scene!; // activated in the line above
    }

    /// <summary>Ends the scene in the next frame; one that is still being loaded won't appear.</summary>
    public void Unload(string name)
    {
        bool isThere = IsLoaded(name);
        foreach (var scene in scenes)
            if (scene.Name == name && scene != Start && scene != Kept)
                scene.IsUnloading = true;
        foreach (var load in loads)
            if (load.Name == name && !load.IsDone && load.Scene is null && !isThere)
                load.Fail("unloaded before it was there");
    }

    public bool IsLoaded(string name) => Find(name) is not null;

    public Scene? Find(string name) => scenes.Find(scene => scene.Name == name && !scene.IsUnloading);

    /// <summary>Lets an object survive all scenes.</summary>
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
        // from here on whoever unloads it, be it in a hook, ends the scene and not the load
        var scene = load.Scene = new Scene(load.Name);
        scenes.Add(scene);
        if (load.IsLevel)
        {
            // what the old level's last hooks create belongs to the new one already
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
