/*
 * Adds nothing to Component but a type to find it by.
 */
namespace Quarnby;

[Pending]
public sealed class ApartmentMailboxInteractable : Component;
