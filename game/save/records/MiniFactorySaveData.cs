/*
 * Has no fields of its own; KeptRecord preserves the section's content.
 */
namespace Quarnby;

[Pending]
public sealed class MiniFactorySaveData : KeptRecord;
