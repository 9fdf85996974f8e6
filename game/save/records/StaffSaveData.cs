/*
 * Stores the section's fields by name in the inherited dictionary.
 */
namespace Quarnby;

[Pending]
public sealed class StaffSaveData : KeptRecord;
