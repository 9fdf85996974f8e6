namespace Quarnby.Content;

/// <summary>
/// The glass of a lamp, which faces forward or to the rear. Head and tail lamps of the body glow by themselves with its
/// renderer; the others shine by <see cref="LampModel"/>.
/// </summary>
public readonly record struct Lamp(LightType Type, Vector3 Position, Vector2 Size, bool FacesRear = false);
