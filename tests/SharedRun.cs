/*
 * Spreads one test run over several processes. The assembly attribute makes xUnit create
 * SharedRun, whose Executor hands the cases to a Runner. The first process creates a folder for
 * claims, starts helpers through RunBeside and works through the collections itself; a helper
 * finds that folder in its environment and starts none of its own. Claims are files, so the file
 * system decides who runs a class. Results come back as lines on a helper's output and end up in
 * the first process's message bus and summary.
 */
using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using Xunit.Runner.Common;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestFramework(typeof(Quarnby.Tests.SharedRun))]

namespace Quarnby.Tests;

/// <summary>
/// The game has one world a process, so a run of many classes starts further processes. All go through the same classes, and
/// each runs those that it is the first to claim. So they are evenly loaded, whatever a class costs.
/// </summary>
public sealed class SharedRun : XunitTestFramework
{
    /// <summary>
    /// Also the mark of a helper: a process that finds it set claims from that folder and never
    /// starts others.
    /// </summary>
    private const string ClaimsVariable = "QUARNBY_CLAIMS",
        FirstProcessVariable = "QUARNBY_FIRST_PROCESS";

    protected override ITestFrameworkExecutor CreateExecutor(Assembly assembly)
    {
        EndWithFirstProcess();
        return new Executor(new XunitTestAssembly(assembly, configFilePath: null));
    }

    /// <summary>Nobody hears a process whose first has crashed.</summary>
    private static void EndWithFirstProcess()
    {
        if (Environment.GetEnvironmentVariable(FirstProcessVariable) is not { } id)
            return;
        var first = Process.GetProcessById(int.Parse(id, CultureInfo.InvariantCulture));
        // Without this, Exited is not raised and a helper would outlive the first process.
        first.EnableRaisingEvents = true;
        first.Exited += static (_, _) => Environment.Exit(1);
    }

    private sealed class Executor(IXunitTestAssembly assembly) : XunitTestFrameworkExecutor(assembly)
    {
        public override async ValueTask RunTestCases(
            IReadOnlyCollection<IXunitTestCase> testCases,
            IMessageSink sink,
            ITestFrameworkExecutionOptions options,
            CancellationToken cancellation
        ) => await new Runner().Run(TestAssembly, testCases, sink, options, cancellation);
    }

    private sealed class Runner : XunitTestAssemblyRunner
    {
        private const int MostHelpers = 3;

        /// <summary>The folder with a file for each class that is taken.</summary>
        private string? _claims = Environment.GetEnvironmentVariable(ClaimsVariable);

        protected override async ValueTask<RunSummary> RunTestCollections(XunitTestAssemblyRunnerContext context, Exception? exception)
        {
            // Under a debugger everything stays in this process, where breakpoints are hit.
            var helpers = _claims is null && !Debugger.IsAttached ? CountHelpers(context) : 0;
            if (helpers <= 0)
                return await base.RunTestCollections(context, exception);

            // Must be set before the base run below, as TryClaim reads it here too; while it is
            // null, this process would run every class itself.
            _claims = Directory.CreateTempSubdirectory("quarnby-claims-").FullName;
            try
            {
                // RunBeside blocks while it reads a pipe, so each helper gets its own task beside
                // this process's share.
                var others = Enumerable.Range(0, helpers).Select(_ => Task.Run(() => RunBeside(context, _claims))).ToArray();
                var summary = await base.RunTestCollections(context, exception);
                // A helper that broke off makes WhenAll throw, so the run can't pass with its
                // tests missing.
                foreach (var other in await Task.WhenAll(others))
                    summary.Aggregate(other);
                return summary;
            }
            finally
            {
                Directory.Delete(_claims, recursive: true);
            }
        }

        /// <summary>One for every four classes, fewer aren't worth its start, and for every two free gigabytes, as each grows beyond one.</summary>
        private static int CountHelpers(XunitTestAssemblyRunnerContext context)
        {
            var classes = context.TestCases.Select(static test => test.TestCollection.UniqueID).Distinct().Count();
            // Only a collection reads how much is in use.
            GC.Collect();
            var memory = GC.GetGCMemoryInfo();
            // The shift by 30 turns bytes into whole gigabytes, rounded down for a positive
            // amount: 7.9 becomes 7.
            var free = (memory.TotalAvailableMemoryBytes - memory.MemoryLoadBytes) >> 30;
            // Eleven classes and 9 free gigabytes give min(3, min(2, 4)) = 2 helpers. Three
            // classes give 0, and the caller then runs alone.
            return (int)Math.Min(MostHelpers, Math.Min(classes / 4, free / 2));
        }

        /// <summary>
        /// A collection that another process holds yields an empty summary, which adds nothing to
        /// the counts; its results come from the process that claimed it.
        /// </summary>
        protected override ValueTask<RunSummary> RunTestCollection(
            XunitTestAssemblyRunnerContext context,
            IXunitTestCollection collection,
            IReadOnlyCollection<IXunitTestCase> testCases
        ) => TryClaim(collection.UniqueID) ? base.RunTestCollection(context, collection, testCases) : new(new RunSummary());

        private bool TryClaim(string name)
        {
            if (_claims is null)
                return true;
            var claim = Path.Combine(_claims, name);
            try
            {
                // CreateNew fails if the file exists, in one step with creating it, so just one
                // process wins a name. The file stays empty; that it exists is the claim.
                File.Open(claim, FileMode.CreateNew, FileAccess.Write, FileShare.ReadWrite).Dispose();
                return true;
            }
            catch (IOException) when (File.Exists(claim))
            {
                // Reached only if the claim is there. Other I/O errors pass through, as a class
                // would otherwise be skipped by everyone without a word.
                return false;
            }
        }

        /// <summary>Starts this program once more with the same tests, and passes on what it tells about them.</summary>
        private static RunSummary RunBeside(XunitTestAssemblyRunnerContext context, string claims)
        {
            // The first command line argument is the program itself, so it is left out.
            var start = new ProcessStartInfo(Environment.ProcessPath!, Environment.GetCommandLineArgs()[1..])
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                Environment = { [ClaimsVariable] = claims, [FirstProcessVariable] = $"{Environment.ProcessId}" },
            };
            using var process = Process.Start(start)!;
            // Cancelling the run kills the helper, which ends the read loop below with no summary.
            using var cancelling = context.CancellationTokenSource.Token.Register(process.Kill);
            RunSummary? summary = null;
            while (process.StandardOutput.ReadLine() is { } line)
            {
                // Start and finish of the assembly are not passed on, since this process reports
                // its own; the finish serves for the counts. A line that gives no message matches
                // neither case.
                switch (MessageSinkMessageDeserializer.Deserialize(line, null))
                {
                    case ITestAssemblyFinished end:
                        summary = new()
                        {
                            Total = end.TestsTotal,
                            Failed = end.TestsFailed,
                            Skipped = end.TestsSkipped,
                            NotRun = end.TestsNotRun,
                        };
                        break;
                    case { } message and not ITestAssemblyStarting:
                        context.MessageBus.QueueMessage(message);
                        break;
                }
                // Every line is answered, also those that were not passed on: a helper that waits
                // for the answer would otherwise hang.
                process.StandardInput.WriteLine();
            }
            return summary ?? throw new InvalidOperationException("A test process ended before its tests did.");
        }
    }
}
