/*
 * Lets the section survive a load and save through `unknown`.
 */
namespace Quarnby;

[Pending]
public sealed class ProfessionSaveData : KeptRecord;
