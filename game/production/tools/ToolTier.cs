/*
 * Ranks tools in rising order, which EvaluateCraft and KeepBest rely on.
 */
namespace Quarnby;

public enum ToolTier
{
    Basic,
    Steel,
    Powered,
}
