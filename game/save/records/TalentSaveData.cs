/*
 * Adds nothing to KeptRecord, so the section stays raw JSON.
 */
namespace Quarnby;

[Pending]
public sealed class TalentSaveData : KeptRecord;
