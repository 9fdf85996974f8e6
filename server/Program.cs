using System.Data.Common;

namespace Quarnby.Server;

internal static class Program
{
    private static async Task<int> Main(string[] arguments)
    {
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
        catch (Exception failure) when (failure is IOException or DbException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine(failure.Message);
            return 1;
        }
    }

    private static async Task<int> Serve(ServerOptions options)
    {
        await using var server = await GameServer.Start(options);
        Console.WriteLine(ServerAddress.Announcement + server.Address);
        await server.WaitForShutdown(options.EndsWithInput ? WhenInputEnds() : CancellationToken.None);
        return 0;
    }

    private static async Task<int> Operate(ServerOptions options, Func<Operator, Task> command)
    {
        await using var storage = Storage.Open(options);
        await command(new(storage));
        return 0;
    }

    private static CancellationToken WhenInputEnds()
    {
        var ended = new CancellationTokenSource();
        new Thread(() =>
        {
            Console.In.ReadToEnd();
            ended.Cancel();
        })
        {
            IsBackground = true,
        }.Start();
        return ended.Token;
    }
}
