/*
 * Lets the job system grow one detail block by instance counts.
 */
namespace Quarnby;

public readonly struct DetailExtractionJobInstanceCount(DetailBlock block) : IJob
{
    public void Execute() => block.Extract(coverage: false);
}
