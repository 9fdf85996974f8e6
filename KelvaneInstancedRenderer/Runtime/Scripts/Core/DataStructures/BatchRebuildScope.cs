/*
 * Grades how much of the batches to rebuild, from nothing to everything.
 */
namespace Quarnby;

public enum BatchRebuildScope
{
    None,
    IncrementalFlush,
    FullRebuild,
}
