/*
 * A component without members of its own; the damage code reaches a vehicle's node through it.
 */
namespace Quarnby;

[Pending]
public sealed class Veltra_CarController : Component;
