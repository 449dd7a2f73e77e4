namespace Marchwyn.Tests.Game.Profile;

using Marchwyn.Engine.Data;
using Marchwyn.Services;

/// <summary>Takes the place of the analytics service; an upload is listed like an event.</summary>
internal sealed class RecordingSink : IAnalyticsSink
{
    public RecordingSink() => AnalyticsController.Sink = this;

    public bool IsAvailable => true;

    public List<(string Name, JSONObject Parameters)> Events { get; } = [];

    public JSONObject Single(string name) => Events.Single(recorded => recorded.Name == name).Parameters;

    public void Start(string clientVersion, bool isTestDevice) { }

    public void Record(string eventName, JSONObject parameters) => Events.Add((eventName, parameters));

    public void Upload() => Record("upload", []);
}
