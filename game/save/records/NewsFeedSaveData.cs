/*
 * Retains the section's fields through the extension data of KeptRecord.
 */
namespace Quarnby;

[Pending]
public sealed class NewsFeedSaveData : KeptRecord;
