namespace Marchwyn.Tests.Game.Profile;

using Marchwyn.Engine.Data;
using Marchwyn.Services;

/// <summary>Takes the place of the analytics service; an upload is listed like an event.</summary>
internal sealed class RecordingSink : IAnalyticsSink
{
    public RecordingSink() => AnalyticsController.Sink = this;

    public bool IsAvailable => true;

    public List<(string Name, JSONObject Parameters)> Events { get; } = [];

    /// <summary>A line for each transaction: its name, product, type and screen, what was received, what was spent.</summary>
    public IEnumerable<string> Transactions =>
        from recorded in Events
        where recorded.Name == TransactionEvent.EventName
        let trade = recorded.Parameters
        select $"{Describe(trade, "transactionName", "productID", "transactionType", "UILocation")}: "
            + $"{DescribeProducts(trade["productsReceived"])} for {DescribeProducts(trade["productsSpent"])}";

    public JSONObject Single(string name) => Events.Single(recorded => recorded.Name == name).Parameters;

    public void Start(string clientVersion, bool isTestDevice) { }

    public void Record(string eventName, JSONObject parameters) => Events.Add((eventName, parameters));

    public void Upload() => Record("upload", []);

    private static string Describe(JSONObject record, params string[] names) =>
        string.Join(' ', names.Select(name => record.GetText(name)));

    private static string DescribeProducts(JSONObject? products) =>
        string.Join(
            ", ",
            from kind in products ?? []
            from entry in kind
            select Describe(entry, "name", "type", "amount")
        );
}
