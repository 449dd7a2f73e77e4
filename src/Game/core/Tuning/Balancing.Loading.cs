namespace Marchwyn.Core;

public sealed partial class Balancing
{
    private const float PollSeconds = 0.1f;
    private const float DownloadTimeoutSeconds = 5;
    private const float ServerStartTimeoutSeconds = 10;

    // indexed by swarm level, so a shorter list would throw during a match
    private static readonly string[] ListsByLevel =
    [
        nameof(MaxCollectableBoids),
        nameof(VisibleStartBoids),
        nameof(MaxAdditionalVisibleBoids),
        nameof(SwarmRadius),
        nameof(SwarmDamage0),
        nameof(SwarmSpeedDependingOnSwarmStrength),
        nameof(MaxDistanceFromCenter),
        nameof(StandingZoomOut),
        nameof(TreeCountForSpeedDecreaseSwarmStrength),
        nameof(ForestSpeedDecrease),
        nameof(SplitSpeedUp),
        nameof(SplitTime),
    ];

    public string BalancingFileName { get; set; } = "balancing";

    /// <summary>Debug builds keep the bundled file and skip the download.</summary>
    public bool dontUpdateBalancing { get; set; }

    /// <summary>Downloads the server's file. A missing or invalid file changes nothing.</summary>
    public IEnumerator<Wait> LoadBalancingData(bool force)
    {
        if (!force && DebugController.Verbose && dontUpdateBalancing)
        {
            NoBalancingFound();
            yield break;
        }

        // the embedded server may start slowly on a busy machine
        yield return GameServer.UntilReady(ServerStartTimeoutSeconds);
        float start = Time.Real;
        var request = WebRequest.Get($"{GameServer.Address}/marchwyn/cp/{BalancingFileName}.json").Send();
        while (!request.IsDone)
        {
            if (Time.Real - start >= DownloadTimeoutSeconds)
            {
                NoBalancingFound();
                yield break;
            }
            yield return Wait.Seconds(PollSeconds);
        }

        if (request.HasSucceeded)
        {
            ParseBalancing(request.Text);
            yield break;
        }
        Log.Error(request.Error ?? $"the tuning file request failed with status {request.StatusCode}");
        NoBalancingFound();
    }

    /// <summary>Applies all values of a tuning file, or none if one is invalid.</summary>
    public void ParseBalancing(string text)
    {
        if (TryApply(text))
            IsBalancingLoaded = true;
        else
            NoBalancingFound();
    }

    public void NoBalancingFound()
    {
        IsBalancingLoaded = false;
        DebugController.Log("No Balancing data found!");
    }

    private void ReadBundledFile()
    {
        if (World.Current.Settings.ContentFolder is not { } content)
            return;
        string path = Path.Combine(content, "tuning", BalancingFileName + ".json");
        if (!TryApply(File.ReadAllText(path)))
            throw new InvalidDataException($"{path} doesn't fit the tuning table");
    }

    private bool TryApply(string text) =>
        JSONObject.Parse(text) is { IsObject: true } json
        && ListsByLevel.All(name => json[name] is not { } list || list.Count >= SwarmLevelCount)
        && JsonFields.Overwrite(this, json, allOrNothing: true);
}
