/*
 * A component with no members of its own, marked as pending.
 */
namespace Quarnby;

[Pending]
public sealed class FtueUiHints : Component;
