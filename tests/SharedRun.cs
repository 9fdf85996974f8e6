using System.Reflection;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestFramework(typeof(Quarnby.Tests.SharedRun))]

namespace Quarnby.Tests;

/// <summary>
/// Several processes go through all test classes, and each runs those that it is the first to claim. So they are evenly
/// loaded, whatever a class costs.
/// </summary>
public sealed class SharedRun : XunitTestFramework
{
    /// <summary>The folder with a file for each class that is taken; none when one process runs alone.</summary>
    private static readonly string? Claims = Environment.GetEnvironmentVariable("QUARNBY_CLAIMS");

    protected override ITestFrameworkExecutor CreateExecutor(Assembly assembly) =>
        Claims is null ? base.CreateExecutor(assembly) : new Executor(new XunitTestAssembly(assembly, configFilePath: null));

    private static bool TryClaim(string name)
    {
        var claim = Path.Combine(Claims!, name);
        try
        {
            File.Open(claim, FileMode.CreateNew, FileAccess.Write, FileShare.ReadWrite).Dispose();
            return true;
        }
        catch (IOException) when (File.Exists(claim))
        {
            return false;
        }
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
        protected override ValueTask<RunSummary> RunTestCollection(
            XunitTestAssemblyRunnerContext context,
            IXunitTestCollection collection,
            IReadOnlyCollection<IXunitTestCase> testCases
        ) => TryClaim(collection.UniqueID) ? base.RunTestCollection(context, collection, testCases) : new(new RunSummary());
    }
}
