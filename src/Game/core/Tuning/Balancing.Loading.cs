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
        if (Apply(text, allowsUnknownNames: true) is { } mistake)
        {
            Log.Warning($"the server's tuning file is ignored, line {mistake}");
            NoBalancingFound();
        }
        else
            IsBalancingLoaded = true;
    }

    public void NoBalancingFound()
    {
        IsBalancingLoaded = false;
        DebugController.Log("No Balancing data found!");
    }

    /// <summary>Throws if the bundled file has a mistake, which would leave the game with its built-in values.</summary>
    public static void Validate(string contentFolder) => new Balancing().ReadBundledFile(contentFolder);

    private void ReadBundledFile(string contentFolder)
    {
        string file = $"tuning/{BalancingFileName}.json";
        string text = File.ReadAllText(Path.Combine(contentFolder, file));
        if (Apply(text, allowsUnknownNames: false) is { } mistake)
            throw new ContentException($"content/{file}:{mistake}");
        // a mission that the file forgets would never be chosen
        foreach (var type in Enum.GetValues<LiveMissionType>())
        {
            if (!LiveMissionData.Exists(data => data.LiveMissionType == type))
                throw new ContentException(
                    $"content/{file}:{JsonLines.Find(text, nameof(LiveMissionData))}: "
                        + $"{nameof(LiveMissionData)} has no entry for {type}"
                );
        }
    }

    /// <summary>Returns the first mistake after its line, or null if all values were taken.</summary>
    private string? Apply(string text, bool allowsUnknownNames)
    {
        var json = JSONObject.Parse(text);
        return
            ListsByLevel.FirstOrDefault(name => json?[name] is { } list && list.Count < SwarmLevelCount) is { } tooShort
            ? $"{JsonLines.Find(text, tooShort)}: {tooShort} is too short, expected {SwarmLevelCount} values"
            : JsonFields.OverwriteAll(this, text, allowsUnknownNames);
    }
}
