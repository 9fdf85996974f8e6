/*
 * Keeps its whole section in the inherited `unknown` dictionary.
 */
namespace Quarnby;

[Pending]
public sealed class CasinoSaveData : KeptRecord;
