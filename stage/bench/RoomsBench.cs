/*
 * Puts 600 clients in this process and connects them to a server in a process of its own. Crowd
 * joins them all, streams once to warm up and once to measure, and reads the server's processor
 * time around the second stream. Every sample carries its time of sending, from which Receive
 * counts delays into a table that Print reads.
 */
using System.Diagnostics;
using System.Security.Cryptography;
using Quarnby.Wire;

namespace Quarnby.Bench;

/// <summary>A crowd on loopback against the server program: how long a sample takes from one player to another, and what that costs the server.</summary>
internal static class RoomsBench
{
    private const int Players = 600;
    private const int RoomSize = 20;
    private const int SamplesPerSecond = 10;
    private const double WarmingSeconds = 12;
    private const double MeasuredSeconds = 10;

    // How many samples took how long, in steps of a hundredth of a millisecond.
    private static readonly int[] Delays = new int[100_000];
    /// <summary>
    /// Senders and receivers share this clock, so a delay is a plain difference with no clocks to
    /// match.
    /// </summary>
    private static readonly Stopwatch Clock = new();

    /// <summary>
    /// An int holds about 35 minutes of microseconds, far more than the 22 seconds of streaming.
    /// </summary>
    private static int Microseconds => (int)Clock.Elapsed.TotalMicroseconds;

    public static void Crowd()
    {
        var folder = Directory.CreateTempSubdirectory("quarnby-bench-");
        using (var server = new ServerProcess(AppContext.BaseDirectory, folder.FullName))
        {
            Clock.Restart();
            var address = server.Address.Result ?? throw new InvalidOperationException("The server didn't start.");
            // Whole division fills the rooms in order: players 0 to 19 share room 0, and 600
            // players make 30 rooms.
            ClientSocket[] crowd = [.. Enumerable.Range(0, Players).Select(number => Join(address, $"room {number / RoomSize}"))];
            Stream(crowd, WarmingSeconds);
            // Stream waits for its last samples before it returns, so late ones from the warming
            // are dropped here too.
            Array.Clear(Delays);
            var spent = server.ProcessorTime;
            var sent = Stream(crowd, MeasuredSeconds);
            Print(sent, (server.ProcessorTime - spent).TotalSeconds / MeasuredSeconds);
        }
        folder.Delete(recursive: true);
    }

    private static ClientSocket Join(ServerAddress address, string room)
    {
        var socket = new ClientSocket(address, RandomNumberGenerator.GetBytes(Limits.SecretBytes), Receive);
        // Waits for the server's answer. No welcome means a refusal, and Ended then holds the
        // reason.
        if (socket.Welcomed.Result is null)
            throw new InvalidOperationException($"The server turned a player away: {socket.Ended.Result}");
        socket.Send(Envelope.Seal(new EnterRooms("")));
        socket.Send(Envelope.Seal(new JoinRoom(JoinMode.JoinOrCreate, room, "", RoomSetup.Default with { MaxPlayers = RoomSize })));
        return socket;
    }

    /// <summary>Each in turn, evenly spread, and with the ping of a real game. Returns when the last samples have had time to arrive.</summary>
    private static int Stream(ClientSocket[] crowd, double seconds)
    {
        const int perSecond = Players * SamplesPerSecond;
        var began = Clock.Elapsed;
        var total = (int)(seconds * perSecond);
        var sample = new SampleWriter();
        var ping = Envelope.Seal(new Ping(), request: 1);
        // The step of 23 players shares no factor with 600, so each 600 samples reach every player
        // once, a tenth of a second apart.
        for (var sent = 0; sent < total; sent++)
        {
            // Sample n is due n / 6000 seconds after the beginning. A loop that has fallen behind
            // sends without sleeping until it has caught up.
            while ((Clock.Elapsed - began).TotalSeconds * perSecond < sent)
                Thread.Sleep(1);
            // Neighbours in time are in different rooms, as they would mostly be.
            var socket = crowd[sent * (RoomSize + 3) % Players];
            sample.Clear();
            // The time goes first because Receive reads only the leading int.
            sample.Write(Microseconds);
            sample.Write(Vector3.One);
            sample.Write(1f);
            socket.Send(Envelope.Seal(new SendSample(sample.Written)));
            // Each player pings every twentieth round, which is every two seconds. Adding the
            // round's number moves the choice on by one player; without it the same thirty would
            // ping in every round.
            if ((sent + sent / Players) % (2 * SamplesPerSecond) == 0)
                socket.Send(ping);
        }
        Thread.Sleep(300);
        return total;
    }

    private static void Receive(Envelope envelope)
    {
        // A delay of 1234 µs counts in slot 123, and the last slot takes everything from about a
        // second up. The increment is interlocked so that receivers on different threads lose no
        // counts.
        if (envelope.Code == Messages.CodeOf<Sampled>() && new SampleReader(Sampled.Peek(envelope, out _)).TryRead(out int sentAt))
            Interlocked.Increment(ref Delays[Math.Min((Microseconds - sentAt) / 10, Delays.Length - 1)]);
    }

    private static void Print(int sent, double cores)
    {
        // Each sample is for the 19 others in the room, so 60,000 sent should make 1,140,000
        // arrivals.
        Console.WriteLine($"{Players} players in rooms of {RoomSize}: {Delays.Sum()} of {sent * (RoomSize - 1)} samples arrived");
        Console.WriteLine($"delay: median {Percentile(0.5):0.0} ms, p99 {Percentile(0.99):0.0} ms (goal: under 10)");
        Console.WriteLine($"server: {cores:0.00} cores (goal: at most 2)");
    }

    /// <summary>
    /// Takes slot after slot off the wanted number of samples until none is left. A stop at slot
    /// 123 means 1.23 ms, and with no arrivals the first slot gives 0.
    /// </summary>
    private static double Percentile(double share)
    {
        var left = share * Delays.Sum();
        return Array.FindIndex(Delays, count => (left -= count) <= 0) / 100.0;
    }
}
