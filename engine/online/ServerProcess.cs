using System.ComponentModel;
using System.Diagnostics;
using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>The server program as a child, on loopback and a free port. It ends when its input closes, so also when this process is killed.</summary>
public sealed class ServerProcess : IDisposable
{
    private const string ProgramName = "Quarnby.Server";

    private static readonly TimeSpan LongestStart = TimeSpan.FromSeconds(60);
    private static readonly TimeSpan LongestStop = TimeSpan.FromSeconds(3);

    private readonly Process _process;
    private readonly TaskCompletionSource<ServerAddress?> _address = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private bool _hasStarted;

    public ServerProcess(string programFolder, string dataFolder, params IEnumerable<string> options)
    {
        var program = Path.Combine(programFolder, ProgramName + (OperatingSystem.IsWindows() ? ".exe" : ""));
        _process = new()
        {
            StartInfo = new(program, ["--listen", "127.0.0.1:0", "--end-with-input", "--data", dataFolder, .. options])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                CreateNoWindow = true,
            },
        };
        // That is for a service which the same person may host: the child keeps its records in its folder.
        _process.StartInfo.Environment.Remove("QUARNBY_POSTGRES");
        _process.OutputDataReceived += (_, output) => Hear(output.Data);
        try
        {
            _hasStarted = _process.Start();
            _process.BeginOutputReadLine();
        }
        catch (Win32Exception failure)
        {
            Log.Warning($"[Server] It can't be started: {failure.Message}");
            _address.SetResult(null);
        }
        Address = _address.Task.WaitAsync(LongestStart);
    }

    /// <summary>Null when the program can't be started, or ends before it listens.</summary>
    public Task<ServerAddress?> Address { get; }
    public bool IsRunning => _hasStarted && !_process.HasExited;
    public TimeSpan ProcessorTime => _process.TotalProcessorTime;

    /// <summary>As when its machine fails.</summary>
    public void Kill() => _process.Kill();

    public void Dispose()
    {
        if (IsRunning)
        {
            _process.StandardInput.Close();
            if (!_process.WaitForExit(LongestStop))
                _process.Kill();
        }
        _hasStarted = false;
        _process.Dispose();
    }

    private void Hear(string? line)
    {
        if (line is null)
            _address.TrySetResult(null);
        else if (line.Split(ServerAddress.Announcement) is ["", var text] && ServerAddress.TryParse(text, out var address))
            _address.TrySetResult(address);
        else
            Log.Info($"[Server] {line}");
    }
}
