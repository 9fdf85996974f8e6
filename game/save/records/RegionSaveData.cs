/*
 * Passes its section on as JSON, with nothing read from it here.
 */
namespace Quarnby;

[Pending]
public sealed class RegionSaveData : KeptRecord;
