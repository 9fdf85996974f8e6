using System.Buffers;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Security.Cryptography;
using Quarnby.Staging;
using Quarnby.Wire;

namespace Quarnby.Tests;

public sealed class GateTests
{
    private static readonly JoinRoom Join = new(JoinMode.JoinOrCreate, "hall", "Eve", RoomSetup.Default);

    private static readonly (string What, byte[] Bytes, Farewell Farewell)[] Offences =
    [
        ("an unknown message", Raw(9999, [0x90]), Farewell.Malformed),
        ("a second greeting", Envelope.Seal(new Hello(Messages.Version, new byte[32])), Farewell.Malformed),
        ("a message of the server's", Envelope.Seal(new EventRaised(1, 61, [0])), Farewell.Malformed),
        ("no MessagePack", Raw(Messages.CodeOf<RaiseEvent>(), [0xC1, 0xC1]), Farewell.Malformed),
        ("nothing in place of a message", Raw(Messages.CodeOf<RaiseEvent>(), [0xC0]), Farewell.Malformed),
        ("an array that claims gigabytes", Raw(Messages.CodeOf<SetPlayerProperties>(), [0x91, 0xDD, 0x7F, 0, 0, 0]), Farewell.Malformed),
        ("endless nesting", Raw(Messages.CodeOf<CountPlayers>(), [.. Enumerable.Repeat<byte>(0x91, 30_000)]), Farewell.Malformed),
        ("a missing field", Envelope.Seal(Join with { Name = null! }), Farewell.Malformed),
        ("a missing inner field", Envelope.Seal(Join with { Setup = Join.Setup with { Properties = null! } }), Farewell.Malformed),
        ("a room for a thousand", Envelope.Seal(Join with { Setup = Join.Setup with { MaxPlayers = 1000 } }), Farewell.Malformed),
        ("a place that is no number", Envelope.Seal(new Announce("", new(float.NaN), Quaternion.Identity)), Farewell.Malformed),
        ("a long sample", Envelope.Seal(new SendSample(new byte[Limits.SampleBytes + 1])), Farewell.Malformed),
        ("a long event", Envelope.Seal(new RaiseEvent(61, new byte[Limits.ValueBytes + 1], 0)), Farewell.Malformed),
        ("too many bytes", Raw(Messages.CodeOf<RaiseEvent>(), new byte[Limits.MessageBytes + 1]), Farewell.TooBig),
    ];

    [Fact]
    public void Whoever_sends_what_no_game_would_loses_the_link_with_a_reason_and_harms_nobody()
    {
        using var server = new StageServer();
        using var ann = new ScriptedPlayer(server.Address, "Ann", "");
        ann.Join("hall");
        Assert.All(
            Offences,
            offence =>
            {
                using var eve = new ScriptedPlayer(server.Address, "Eve", "");
                eve.Join("hall");
                eve.Send(offence.Bytes);

                Assert.Equal(offence.Farewell, eve.Ending?.Farewell);
                Assert.NotEmpty(eve.Ending!.Value.Reason);
                Assert.Collection(
                    ann.Take<IMessage>(),
                    heard => Assert.IsType<ActorEntered>(heard),
                    heard => Assert.IsType<ActorLeft>(heard)
                );
            }
        );
    }

    [Fact]
    public void A_message_that_never_ends_costs_its_sender_the_link()
    {
        using var server = new StageServer(options => options with { MessageTimeout = TimeSpan.FromSeconds(0.3) });
        using var ann = new ScriptedPlayer(server.Address, "Ann", "");
        using var eve = server.Link();
        var endless = Envelope.Seal(new SetDeviceText(new('x', 20_000)));

        eve.Send(endless[..^1000]);
        Assert.Equal(Farewell.TooSlow, eve.Ending?.Farewell);
        Assert.Equal(Farewell.TooBig, SendBeforeSignIn(new('x', 40_000)));
        ann.Join("hall");

        Farewell? SendBeforeSignIn(string text)
        {
            using var link = server.Link();
            link.Tell(new SetDeviceText(text));
            return link.Ending?.Farewell;
        }
    }

    [Fact]
    public async Task One_address_cannot_fill_the_memory_with_messages_that_never_end()
    {
        const int tooMany = 6;
        using var server = new StageServer();
        var ann = server.AddResident();
        var unfinished = Envelope.Seal(new SetDeviceText(new('x', 100_000)))[..^1];
        var crowd = new List<ClientSocket>();
        for (var i = 0; i < Limits.LargeMessagesOnTheirWay + tooMany; i++)
        {
            var link = new ClientSocket(server.Address, RandomNumberGenerator.GetBytes(Limits.SecretBytes), static _ => { });
            await link.Welcomed;
            link.Send([.. Envelope.Seal(new SignIn(), request: 1), .. unfinished]);
            crowd.Add(link);
        }

        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(30));
        var ended = 0;
        await foreach (var _ in Task.WhenEach(crowd.Select(static link => link.Ended)).WithCancellation(patience.Token))
            if (++ended == tooMany)
                break;
        Assert.Equal(tooMany, crowd.Count(static link => link.Ended.IsCompleted));
        Assert.Null(ann.Link.Ending);
        crowd.ForEach(static link => link.Close());
    }

    /// <summary>Each takes one of the files that the server may open, and without any left it would end.</summary>
    [Fact]
    public void Connections_that_say_nothing_make_room_for_others_and_end_no_player()
    {
        const int tooMany = 20;
        using var server = new StageServer();
        var ann = server.AddResident();
        TcpClient[] silent =
        [
            .. Enumerable.Range(0, Limits.IdleConnections + tooMany).Select(_ => new TcpClient(server.Address.Host, server.Address.Port)),
        ];
        Assert.Equal((null, null), (server.AddResident().Link.Ending, ann.Link.Ending));
        Assert.True(SpinWait.SpinUntil(HasMadeRoom, TimeSpan.FromSeconds(8)));
        Array.ForEach(silent, static one => one.Dispose());

        bool HasMadeRoom() => silent.Count(static one => one.Client.Poll(0, SelectMode.SelectRead)) >= tooMany;
    }

    [Fact]
    public void Links_that_read_nothing_cannot_fill_the_memory_together()
    {
        var backlog = new Backlog();
        DeafSocket[] deaf = [.. Enumerable.Range(0, 30).Select(static _ => new DeafSocket())];
        SendQueue[] queues = [.. deaf.Select(socket => new SendQueue(socket, backlog))];
        Assert.InRange(queues.Sum(static queue => Fill(queue)), Limits.UnsentBytesOfAll, 1.1 * Limits.UnsentBytesOfAll);

        Array.ForEach(deaf, static socket => socket.Abort());
        Assert.InRange(Fill(new(new DeafSocket(), backlog)), Limits.UnsentBytes, 1.1 * Limits.UnsentBytes);

        static int Fill(SendQueue queue)
        {
            var said = 0;
            for (var message = new byte[10_000]; queue.TryAdd(message); said += message.Length)
                queue.Flush();
            return said;
        }
    }

    [Fact]
    public void Many_links_keep_nobody_out_and_end_no_player()
    {
        using var server = new StageServer(options => options with { MaxPlayers = 12 });
        var ann = server.AddResident();
        BareLink[] crowd = [.. Enumerable.Range(0, 30).Select(_ => server.Link())];
        var boris = server.AddResident();
        BareLink[] doubles = [.. Enumerable.Range(0, 30).Select(_ => server.Link(boris.Link.Secret))];

        Assert.Equal((null, null), (ann.Link.Ending, server.AddResident().Link.Ending));
        Assert.InRange(crowd.Count(static link => link.Ending is null), 0, 12);
        Assert.InRange(doubles.Count(static link => link.Ending is null), 1, Limits.LinksPerInstallation);
        Array.ForEach([.. crowd, .. doubles], static link => link.Dispose());
    }

    /// <summary>Whoever comes from the same address as they does not: behind it may be everybody.</summary>
    [Fact]
    public async Task Signed_in_guests_in_great_numbers_make_room_for_others()
    {
        const int most = Limits.LinksOfOneAddress + 2;
        using var server = new StageServer(static options => options with { MaxPlayers = most });
        BareLink[] crowd = [.. Enumerable.Range(0, most).Select(_ => server.Link())];
        Array.ForEach(crowd, static link => link.RefusalOf(new SignIn()));
        Assert.Equal(Farewell.Full, server.Link().Ending?.Farewell);
        Assert.All(crowd, static link => Assert.Null(link.Ending));

        using var elsewhere = new SocketsHttpHandler { ConnectCallback = ConnectFromElsewhere };
        using var boris = new ClientWebSocket();
        var stop = TestContext.Current.CancellationToken;
        await boris.ConnectAsync(server.Address.Uri, new HttpMessageInvoker(elsewhere), stop);
        await boris.SendAsync(
            Envelope.Seal(new Hello(Messages.Version, new byte[Limits.SecretBytes])),
            WebSocketMessageType.Binary,
            true,
            stop
        );
        Assert.Equal(WebSocketMessageType.Binary, (await boris.ReceiveAsync(new byte[1024], stop)).MessageType);
        Assert.Equal([Farewell.Full], crowd.Select(static link => link.Ending?.Farewell).OfType<Farewell>());
        Array.ForEach(crowd, static link => link.Dispose());

        static async ValueTask<Stream> ConnectFromElsewhere(SocketsHttpConnectionContext context, CancellationToken stop)
        {
            var socket = new System.Net.Sockets.Socket(SocketType.Stream, ProtocolType.Tcp);
            socket.Bind(new IPEndPoint(IPAddress.Parse("127.0.0.2"), 0));
            await socket.ConnectAsync(context.DnsEndPoint, stop);
            return new NetworkStream(socket, ownsSocket: true);
        }
    }

    [Fact]
    public void The_greeting_decides_who_it_is_and_whether_it_gets_in()
    {
        using var server = new StageServer();
        using var first = server.Link();
        using var again = server.Link(first.Secret);
        using var other = server.Link();

        Assert.Equal(first.InstallationId, again.InstallationId);
        Assert.NotEqual(first.InstallationId, other.InstallationId);
        Assert.Equal(Farewell.OtherVersion, new BareLink(server.Address, version: Messages.Version + 1).Ending?.Farewell);
        Assert.Equal(Farewell.Malformed, server.Link(secret: []).Ending?.Farewell);
        Assert.Equal(Farewell.TooBig, server.Link(new byte[Limits.FirstMessageBytes]).Ending?.Farewell);
    }

    [Fact]
    public void Too_fast_fails_requests_and_drops_samples_until_time_has_passed()
    {
        using var server = new StageServer();
        using var ann = new ScriptedPlayer(server.Address, "Ann", "");
        using var eve = new ScriptedPlayer(server.Address, "Eve", "");
        ann.Join("hall");
        eve.Join("hall");
        server.Now += TimeSpan.FromMinutes(1);
        Assert.Equal((60, 240), Flood());

        server.Now += TimeSpan.FromSeconds(1);
        Assert.Equal((10, 120), Flood());

        server.Now += TimeSpan.FromSeconds(1);
        eve.Tell(Enumerable.Repeat(new RaiseEvent(61, new byte[Limits.ValueBytes], RaiseEvent.Others), 120));
        Assert.Equal(40, ann.Take<EventRaised>().Count);

        (int Answered, int Relayed) Flood()
        {
            eve.Tell(Enumerable.Repeat(new SendSample(new byte[1]), 500));
            return (Enumerable.Range(0, 100).Count(_ => eve.RefusalOf(new CountPlayers()) is null), ann.Take<Sampled>().Count);
        }
    }

    [Fact]
    public void Beyond_loopback_only_the_certificate_of_the_address_is_accepted_and_it_outlasts_a_restart()
    {
        using var server = new StageServer(options => options with { Listen = new(IPAddress.Any, 0) });
        var address = server.Address;
        server.Stop();
        server.Start();

        using var trusting = new BareLink(address);
        Assert.Null(trusting.Ending);
        Assert.Equal(Farewell.OtherCertificate, new BareLink(address with { Fingerprint = new('0', 64) }).Ending?.Farewell);
        Assert.Equal(Farewell.UnprovenServer, new BareLink(address with { Fingerprint = null }).Ending?.Farewell);
        Assert.Equal(Farewell.UnprovenServer, new BareLink(address with { Fingerprint = null, Host = Dns.GetHostName() }).Ending?.Farewell);
    }

    [Theory]
    [InlineData("localhost", "ws://localhost:7480/link")]
    [InlineData(" [::1]:81 ", "ws://[::1]:81/link")]
    [InlineData("192.168.0.7", "wss://192.168.0.7:7480/link")]
    [InlineData("Localhost.example.org:444", "wss://localhost.example.org:444/link")]
    [InlineData("example.org#12ab", null)]
    [InlineData("localhost@example.org", null)]
    [InlineData("ws://example.org", null)]
    [InlineData("example.org:70000", null)]
    [InlineData("192.168..7", null)]
    [InlineData(".", null)]
    [InlineData("my_pc", "wss://my_pc:7480/link")]
    [InlineData("", null)]
    public void An_address_is_plain_only_on_this_computer(string text, string? uri) =>
        Assert.Equal(uri, ServerAddress.TryParse(text, out var address) ? address.Uri.ToString() : null);

    private static byte[] Raw(ushort code, byte[] body)
    {
        var bytes = new ArrayBufferWriter<byte>();
        new Envelope(code, 0, body).CopyTo(bytes);
        return bytes.WrittenSpan.ToArray();
    }
}
