/*
 * Declares a sealed manager with no members of its own.
 */
namespace Quarnby;

[Pending]
public sealed class CityHallDropZone : Manager<CityHallDropZone>;
