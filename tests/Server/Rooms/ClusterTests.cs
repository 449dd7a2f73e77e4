/*
 * Tests how servers that share a Redis and a Postgres database work as a cluster, and what they do
 * when a part of it fails. LiveServer runs a server whose services a test can reach, ServerProcess
 * one whose exit code and log matter. Players connect to different servers and meet in rooms,
 * while Until waits for the expected state with the clients that take part. RedisServer can be
 * emptied or ended in the middle of a test.
 */
namespace Marchwyn.Tests.Server;

using System.Net.Security;
using System.Net.Sockets;
using System.Numerics;
using Marchwyn.Rooms.Client;
using Marchwyn.Rooms.Protocol;
using Marchwyn.Server.Cluster;
using Marchwyn.Tests.Server.Backend;
using Orleans.Runtime;
using Xunit;
using static LiveServer;

/// <summary>Two servers that share their players.</summary>
public sealed class ClusterTests
{
    private const int Calls = 100;

    [Fact]
    public void A_server_that_falls_too_far_behind_counts_as_lost_instead_of_missing_messages()
    {
        // Never completed, so the first batch stays under way and nothing behind it can be sent.
        var answer = new TaskCompletionSource();
        int losses = 0;
        var batcher = new MessageBatcher(_ => answer.Task, () => Interlocked.Increment(ref losses));
        var message = new byte[Limits.Message];

        // the first batch takes some of them, the rest pile up behind it
        for (int bytes = 0; bytes < 3 * MessageBatcher.MaxPendingBytes; bytes += message.Length)
            batcher.Send(Guid.Empty, message, isReliable: true);

        // Three times the allowed amount is sent, yet the loss must be reported once, not for each
        // message over the limit.
        Until(() => Volatile.Read(ref losses) == 1);
    }

    [Fact]
    public async Task Players_of_two_servers_play_in_one_room_until_one_of_them_falls()
    {
        using var redis = RedisServer.Start();
        string[] clusterOptions = [$"--redis={redis.Address}", LiveBackend.NewDatabaseOption(DatabaseKind.Postgres)];
        await using var first = new LiveServer { Options = clusterOptions };
        await first.InitializeAsync();
        // Not declared with using, because the test itself brings this server down before the end.
        var second = new LiveServer { Options = clusterOptions };
        await second.InitializeAsync();
        using var ann = first.Connect();
        using var ben = second.Connect();
        using var cat = second.Connect();
        using var http = BackendClient.Connect(second.Port);
        var account = await new BackendClient(http).RegisterAsync("Cat");
        // Ties Cat's player to her account, so the code made from the account's number counts as
        // hers.
        await account.GetAsync("PUT user", $"rooms_id={cat.Client.LocalPlayer.UserId}");
        string code = $"0{FriendsCode.HashOf($"{account.Id}")}";

        // Ben's server keeps the room, Ann comes to it from the other one
        ben.Client.CreateRoom(
            code,
            new RoomOptions
            {
                MaxPlayers = 2,
                Properties = new() { ["Tier"] = 1 },
            }
        );
        Until(() => ben.Client.IsInRoom, ben, ann, cat);
        // more than she is sent at once
        for (int number = 0; number < Calls; number++)
            ben.Client.CallBuffered(1000, $"Kept {number}", CallTarget.Others, new byte[1_000]);
        // with two in the room, the rest of them would exceed its rate
        ben.Client.Call(1000, "AllKept", CallTarget.AllThroughServer);
        // This call comes back through the server after the buffered ones, so once Ben sees it
        // they have all been kept.
        Until(() => ben.EventText.EndsWith("AllKept()"), ben, ann, cat);
        // Ann gives no name but the Tier, so her server must find a room that the other one keeps.
        ann.Client.JoinRandomRoom(2, new() { ["Tier"] = 1 });
        Until(() => ann.Events.Contains($"1:Kept {Calls - 1}(System.Byte[])"), ann, ben, cat);
        Assert.Equal(
            Enumerable.Range(0, Calls).Select(number => $"1:Kept {number}(System.Byte[])"),
            ann.Events.Where(note => note.Contains("Kept"))
        );
        int army = ann.Client.CreateObject("Army", Vector3.Zero, Quaternion.Identity);
        // Both directions run at once: Ann calls on her own object, Ben on 1000. The notes begin
        // with the caller's number, 1 for Ben and 2 for Ann.
        for (int number = 0; number < Calls; number++)
        {
            ann.Client.Call(army, "Count", CallTarget.Others, number);
            ben.Client.Call(1000, "Count", CallTarget.Others, number);
        }

        Until(
            () => ann.Events.Contains($"1:Count({Calls - 1})") && ben.Events.Contains($"2:Count({Calls - 1})"),
            ann,
            ben,
            cat
        );
        Assert.Equal(
            Enumerable.Range(0, Calls).Select(number => $"1:Count({number})"),
            ann.Events.Where(note => note.Contains("Count"))
        );
        Assert.Equal(
            Enumerable.Range(0, Calls).Select(number => $"2:Count({number})"),
            ben.Events.Where(note => note.Contains("Count"))
        );

        // out and in again
        ann.Client.LeaveRoom();
        // Ben's note -2 tells that player 2, Ann, has left. Joining again before both conditions
        // hold would race with the leaving.
        Until(() => ben.Events.Contains("-2") && ann.Client.State == ClientState.InLobby, ann, ben, cat);
        ann.Client.JoinRoom(code);
        Until(() => ann.Client.IsInRoom, ann, ben, cat);

        // the name is Cat's code, so she gets it for a room of her own; theirs goes on
        cat.Client.JoinOrCreateRoom(code, new RoomOptions());
        Until(() => cat.Client.IsInRoom, ann, ben, cat);
        ann.Client.Call(1000, "GoOn", CallTarget.AllThroughServer);
        Until(() => ann.EventText.EndsWith("GoOn()") && ben.EventText.EndsWith("GoOn()"), ann, ben, cat);

        // the server with the room falls: the connection of those who were in it ends
        await second.DisposeAsync();
        // Ann's own server still runs, but her room is gone, so she must be disconnected as well
        // as Ben.
        Until(
            () => ann.Client.State == ClientState.Disconnected && ben.Client.State == ClientState.Disconnected,
            ann,
            ben,
            cat
        );
    }

    [Fact]
    public async Task The_owner_of_a_code_leads_its_room_also_from_another_server()
    {
        using var redis = RedisServer.Start();
        string[] options = [$"--redis={redis.Address}", LiveBackend.NewDatabaseOption(DatabaseKind.Postgres)];
        await using var first = new LiveServer { Options = options };
        await first.InitializeAsync();
        await using var second = new LiveServer { Options = options };
        await second.InitializeAsync();
        using var ann = first.Connect();
        using var stranger = second.Connect();
        using var http = BackendClient.Connect(second.Port);
        var account = await new BackendClient(http).RegisterAsync("Ann");
        await account.GetAsync("PUT user", $"rooms_id={ann.Client.LocalPlayer.UserId}");
        string code = $"0{FriendsCode.HashOf($"{account.Id}")}";
        stranger.Client.CreateRoom(code, new RoomOptions());
        Until(() => stranger.Client.IsInRoom, stranger);

        ann.Client.CreateRoom(code, new RoomOptions());

        // Ann asks to create a name that is in use, and yet must end up as master; the stranger's
        // loss of that role shows that they are in one room.
        Until(() => ann.Client.IsMaster && !stranger.Client.IsMaster, ann, stranger);
    }

    [Fact]
    public async Task Newcomers_from_another_server_who_receive_nothing_lose_only_their_own_seats()
    {
        using var redis = RedisServer.Start();
        // The raised rates keep the flood below from being stopped by the limits on messages and
        // bytes, so that the unreceived data is what costs a seat.
        string[] options =
        [
            $"--redis={redis.Address}",
            LiveBackend.NewDatabaseOption(DatabaseKind.Postgres),
            "--limits:messagesPerSecond=10000",
            "--limits:bytesPerSecond=10000000",
            "--limits:room:bytesPerSecond=10000000",
        ];
        await using var first = new LiveServer { Options = options };
        await first.InitializeAsync();
        await using var second = new LiveServer { Options = options };
        await second.InitializeAsync();
        using var ann = first.Connect();
        using var ben = second.Connect();
        // Nine seats are Ben, Ann and the seven strangers.
        ben.Client.CreateRoom("Hall", new RoomOptions { MaxPlayers = 9 });
        Until(() => ben.Client.IsInRoom, ann, ben);
        // more than a newcomer is sent before he confirms
        for (int number = 0; number < Calls; number++)
            ben.Client.CallBuffered(1000, "Kept", CallTarget.Others, new byte[800]);
        // Ann comes before the strangers and receives all 100 kept calls, so she is a healthy
        // player on the same server as they are.
        ann.Client.JoinRoom("Hall");
        Until(() => ann.Events.Count(note => note.Contains("Kept")) == Calls, ann, ben);

        var strangers = Enumerable.Range(0, 7).Select(_ => new RawClient(first.Port)).ToList();
        Until(() => strangers.TrueForAll(stranger => stranger.Poll().IsConnected), ann, ben);
        strangers.ForEach(stranger => stranger.Join("Hall"));
        // An actor number above 0 means that the stranger has a seat. All seven must have one
        // before the flood, or the falling count of players would prove nothing.
        Until(() => strangers.TrueForAll(stranger => stranger.Poll().Actor > 0), ann, ben);
        Until(
            () =>
            {
                ben.Client.Call(1000, "Noise", CallTarget.Others, new byte[8_000]);
                strangers.ForEach(stranger => stranger.Poll());
                return ben.Client.Room.Players.Count <= 2;
            },
            ann,
            ben
        );

        // Two or fewer players could also mean that Ann was dropped; that this call reaches her
        // shows she was not.
        ben.Client.Call(1000, "GoOn", CallTarget.Others);
        Until(() => ann.EventText.EndsWith("GoOn()"), ann, ben);
        strangers.ForEach(stranger => stranger.Dispose());
    }

    [Fact]
    public async Task Servers_stay_together_when_redis_loses_its_data()
    {
        using var redis = RedisServer.Start();
        using var certificate = new CertificateFile();
        string[] clusterOptions =
        [
            $"--redis={redis.Address}",
            LiveBackend.NewDatabaseOption(DatabaseKind.Postgres),
            .. certificate.Options,
        ];
        await using var first = new LiveServer { Options = clusterOptions };
        await first.InitializeAsync();
        var second = new LiveServer { Options = clusterOptions };
        await second.InitializeAsync();
        using var ann = first.Connect();

        // Redis comes back empty before one server leaves and another arrives. The third can find
        // the first only if the cluster's data has been written again.
        redis.RestartWithoutData();
        await second.DisposeAsync();
        await using var third = new LiveServer { Options = clusterOptions };
        await third.InitializeAsync();
        using var ben = third.Connect();

        // each name may be another server's to look after
        for (int number = 0; number < 6; number++)
        {
            // Ann creates on the first server and Ben joins on the third, so a round fails if the
            // two do not know each other's rooms.
            ann.Client.CreateRoom($"Room {number}", new RoomOptions());
            Until(() => ann.Client.IsInRoom, ann, ben);
            ben.Client.JoinRoom($"Room {number}");
            Until(() => ben.Client.IsInRoom, ann, ben);
            ann.Client.LeaveRoom();
            ben.Client.LeaveRoom();
            Until(() => ann.Client.State == ClientState.InLobby && ben.Client.State == ClientState.InLobby, ann, ben);
        }
    }

    [Fact]
    public async Task A_server_that_has_just_joined_stays_when_redis_loses_its_data()
    {
        using var redis = RedisServer.Start();
        await using var server = new LiveServer
        {
            Options = [$"--redis={redis.Address}", LiveBackend.NewDatabaseOption(DatabaseKind.Postgres)],
        };
        await server.InitializeAsync();

        // Follows the start directly, so the table loses the entry of a server that has only just
        // written it.
        redis.RestartWithoutData();

        // a server that misses itself in the table would end its process
        var table = await server.Service<IMembershipTable>().ReadAllAsync(Token);
        Assert.Equal(SiloStatus.Active, Assert.Single(table.Members).Item1.Status);
    }

    [Fact]
    public async Task A_server_stops_when_asked_although_redis_is_away()
    {
        string database = LiveBackend.NewDatabaseOption(DatabaseKind.Postgres);
        ServerProcess server;
        // The inner using ends Redis as soon as the server process has been created; the server is
        // declared outside so that it lives on.
        using (var redis = RedisServer.Start())
            server = new ServerProcess($"--redis={redis.Address}", database);

        using (server)
        {
            // The limit below, 100 seconds, is under the two minutes that such an attempt takes,
            // so a server that waits for Redis fails the test.
            server.Terminate();

            // it would try for two minutes to leave the cluster
            var (_, exitCode) = await server.WaitForEndAsync(TimeSpan.FromSeconds(100));
            Assert.Equal(0, exitCode);
        }
    }

    [Fact]
    public async Task A_server_that_the_others_gave_up_says_so_and_ends()
    {
        using var redis = RedisServer.Start();
        string[] clusterOptions = [$"--redis={redis.Address}", LiveBackend.NewDatabaseOption(DatabaseKind.Postgres)];
        await using var first = new LiveServer { Options = clusterOptions };
        await first.InitializeAsync();
        using var second = new ServerProcess(clusterOptions);
        var cluster = first.Service<IClusterMembershipService>();
        var self = first.Service<ILocalSiloDetails>().SiloAddress;
        // The snapshot may be older than the second server; Single would then find no other member
        // and throw.
        await cluster.Refresh(cancellationToken: Token);

        await cluster.TryKill(cluster.CurrentSnapshot.Members.Keys.Single(server => !server.Equals(self)));

        var (log, exitCode) = await second.WaitForEndAsync(Patience.Limit);
        Assert.Contains("took it out of the cluster", log);
        // A line of a stack trace begins this way, so the message must come without one.
        Assert.DoesNotContain("   at ", log);
        Assert.Equal(1, exitCode);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task The_cluster_port_is_closed_to_strangers(bool haveCertificate)
    {
        using var redis = RedisServer.Start();
        using var certificate = new CertificateFile();
        // Has the same subject name as the server's certificate but another key, so a check by
        // name alone would let it in.
        using var strangers = new CertificateFile();
        await using var server = new LiveServer
        {
            Options =
            [
                $"--redis={redis.Address}",
                LiveBackend.NewDatabaseOption(DatabaseKind.Postgres),
                .. certificate.Options,
            ],
        };
        await server.InitializeAsync();

        using var client = new TcpClient();
        await client.ConnectAsync("127.0.0.1", server.ClusterPort, Token);
        // The client accepts whatever certificate the server shows, so a refusal can come only
        // from the server's side.
        await using var stream = new SslStream(client.GetStream(), false, (_, _, _, _) => true);
        var options = new SslClientAuthenticationOptions
        {
            TargetHost = "server",
            ClientCertificates = haveCertificate ? [strangers.Certificate] : null,
        };
        // The handshake may succeed for the client even when it is refused, so the test goes on to
        // read; there the closed connection shows as an IOException.
        await stream.AuthenticateAsClientAsync(options, Token);
        // the refusal comes after the handshake
        await Assert.ThrowsAnyAsync<IOException>(async () => await stream.ReadExactlyAsync(new byte[1], Token));
    }

    private static CancellationToken Token => TestContext.Current.CancellationToken;
}
