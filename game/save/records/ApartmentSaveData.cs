/*
 * Declares no fields, so the section passes through `unknown` unchanged.
 */
namespace Quarnby;

[Pending]
public sealed class ApartmentSaveData : KeptRecord;
