/*
 * Sets up a small world for network tests: it writes templates, a scene and an arena to a
 * temporary folder, starts a World on them and adds the Multiplayer component. With port 0 the
 * constructor ends in an offline room; otherwise it only begins to connect, and the test must
 * advance the world and enter a room itself. Log, Multiplayer.Settings and the creation rules are
 * static, so the instance has to be disposed before the next one is made.
 */
namespace Marchwyn.Tests.Game;

using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.SceneManagement;
using Marchwyn.Network;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;

/// <summary>A world with a few templates and the multiplayer component, in a room of its own.</summary>
internal sealed class NetworkWorld : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("content").FullName;
    private readonly World world;

    /// <param name="port">Where a server listens; 0 plays offline, in a room that exists at once.</param>
    public NetworkWorld(int port = 0)
    {
        Write(
            "templates/Swarm.xml",
            """<template><object name="Swarm"><Listener/><NetworkView/></object></template>"""
        );
        Write(
            "templates/Pooled.xml",
            """<template><object name="Pooled" active="false"><Listener/><NetworkView/></object></template>"""
        );
        Write("scenes/Yard.xml", "<scene/>");
        Write(
            "arenas/Island.xml",
            """
            <scene>
              <object name="Camp"><Listener/><NetworkView viewId="2001"/></object>
              <object name="Treasure" active="false"><NetworkView viewId="2002"/></object>
            </scene>
            """
        );
        // The files have to exist by now. Both assemblies are named because the XML uses
        // components of the game and the tests' own Listener.
        world = new World(
            new WorldSettings
            {
                ContentFolder = folder,
                GameAssemblies = [typeof(Multiplayer).Assembly, typeof(Listener).Assembly],
            }
        );
        Log.Written += RecordWarning;
        Multiplayer.Settings.Port = port;
        // Persistent, so that the connection outlives the loading of a level.
        Scenes.MakePersistent(new SceneObject("Rooms"));
        Scenes.FindByName("Rooms")!.Add<Multiplayer>(); // made in the line above
        Multiplayer.CreationRules["Swarm"] = Multiplayer.CreationRules["Pooled"] = OpenCreationRules.Accept;
        if (port > 0)
        {
            Multiplayer.Client.Connect();
            return;
        }
        Multiplayer.Client.PlayOffline(true);
        Multiplayer.Client.CreateRoom("Hall", new RoomOptions());
        // One step of 0.04 seconds lets the new room take effect before the test begins.
        Advance();
    }

    public List<string> Warnings { get; } = [];

    /// <summary>The entry point for other clients' messages.</summary>
    public static INetworkObjects Objects => Multiplayer.Objects;

    public void Advance(double seconds = 0.04) => world.Advance(seconds);

    public void Dispose()
    {
        // The event is static and would otherwise keep this object alive and fed with later
        // worlds' messages. The folder goes last, after the world that reads from it.
        Log.Written -= RecordWarning;
        world.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void RecordWarning(LogLevel level, string text)
    {
        // Errors are kept as well as warnings, so a test that expects a single entry also fails on
        // an unexpected error.
        if (level != LogLevel.Info)
            Warnings.Add(text);
    }

    private void Write(string file, string text)
    {
        string path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!); // the path has a folder
        File.WriteAllText(path, text);
    }
}
