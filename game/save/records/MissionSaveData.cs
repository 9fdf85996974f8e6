/*
 * Holds its section as raw JSON elements, inherited from KeptRecord.
 */
namespace Quarnby;

[Pending]
public sealed class MissionSaveData : KeptRecord;
