/*
 * Relies on KeptRecord to hold and return the section's fields.
 */
namespace Quarnby;

[Pending]
public sealed class RoadsSaveData : KeptRecord;
