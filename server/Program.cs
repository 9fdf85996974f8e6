using System.Data.Common;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Quarnby.Server;

internal static class Program
{
    private static async Task<int> Main(string[] arguments)
    {
        // Its log and its answers are the same everywhere; a Thai calendar would date them 543 years ahead.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (arguments is ["--help"])
        {
            Console.WriteLine(CommandLine.Usage);
            return 0;
        }
        try
        {
            var (options, words) = CommandLine.Parse(arguments);
            return words switch
            {
                [] => await Serve(options),
                ["get", var path] => await Operate(options, async records => Console.WriteLine(await records.Get(path) ?? "null")),
                ["set", var path, var json] => await Operate(options, records => records.Set(path, json)),
                _ => throw new FormatException($"There is no such command: {string.Join(' ', words)}"),
            };
        }
        catch (FormatException mistake)
        {
            Console.Error.WriteLine($"{mistake.Message}\n\n{CommandLine.Usage}");
            return 2;
        }
        // TLS isn't supported on a Linux without libssl.
        catch (Exception failure)
            when (failure is IOException or DbException or UnauthorizedAccessException or PlatformNotSupportedException)
        {
            Console.Error.WriteLine(failure.Message);
            return 1;
        }
    }

    private static async Task<int> Serve(ServerOptions options)
    {
        var stop = new CancellationTokenSource();
        // Ctrl+C reaches a game and its own server together, and the game still has its save to hand in.
        using var interrupted = OnSignal(PosixSignal.SIGINT, options.EndsWithInput ? null : stop);
        using var terminated = OnSignal(PosixSignal.SIGTERM, stop);
        if (options.EndsWithInput)
            StopWhenInputEnds(stop);

        await using var server = await GameServer.Start(options);
        Console.WriteLine(ServerAddress.Announcement + server.Address);
        await server.WaitForShutdown(stop.Token);
        return stop.IsCancellationRequested ? 0 : 1;
    }

    private static async Task<int> Operate(ServerOptions options, Func<Operator, Task> command)
    {
        await using var storage = Storage.Open(options);
        await command(new(storage));
        return 0;
    }

    private static PosixSignalRegistration OnSignal(PosixSignal signal, CancellationTokenSource? stop) =>
        PosixSignalRegistration.Create(
            signal,
            context =>
            {
                context.Cancel = true;
                stop?.Cancel();
            }
        );

    private static void StopWhenInputEnds(CancellationTokenSource stop)
    {
        new Thread(Watch) { IsBackground = true }.Start();

        void Watch()
        {
            Console.In.ReadToEnd();
            stop.Cancel();
        }
    }
}
