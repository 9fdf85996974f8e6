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
                _ => throw new FormatException($"There is no command {words[0]}."),
            };
        }
        catch (FormatException mistake)
        {
            Console.Error.WriteLine($"{mistake.Message}\n\n{CommandLine.Usage}");
            return 2;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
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
