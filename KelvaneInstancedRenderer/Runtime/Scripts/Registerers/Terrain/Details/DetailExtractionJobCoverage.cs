/*
 * Lets the job system grow one detail block in coverage mode.
 */
namespace Quarnby;

public readonly struct DetailExtractionJobCoverage(DetailBlock block) : IJob
{
    public void Execute() => block.Extract(coverage: true);
}
