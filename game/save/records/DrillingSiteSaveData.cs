/*
 * Leaves each JSON field to KeptRecord, which writes it back.
 */
namespace Quarnby;

[Pending]
public sealed class DrillingSiteSaveData : KeptRecord;
