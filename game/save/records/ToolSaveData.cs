/*
 * Keeps the section's data by way of `unknown` alone.
 */
namespace Quarnby;

[Pending]
public sealed class ToolSaveData : KeptRecord;
