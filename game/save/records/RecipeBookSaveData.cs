/*
 * Preserves fields it doesn't declare, which here means the whole section.
 */
namespace Quarnby;

[Pending]
public sealed class RecipeBookSaveData : KeptRecord;
