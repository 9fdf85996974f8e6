namespace Quarnby.Engine;

/// <summary>A place on a bone where things are held, by the name of its node.</summary>
internal readonly record struct Socket(string Name, string Bone, Vector3 Position, Quaternion Rotation);
