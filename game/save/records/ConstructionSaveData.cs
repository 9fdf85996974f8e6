/*
 * Carries the section's JSON from load to save without interpreting it.
 */
namespace Quarnby;

[Pending]
public sealed class ConstructionSaveData : KeptRecord;
