using System.Runtime.CompilerServices;

namespace Quarnby;

public static class KelvaneHelpers
{
    private static readonly ConditionalWeakTable<object, StrongBox<int>> Ids = [];
    private static int s_lastId;

    /// <summary>A number that no other object has; 0 for none or a destroyed one.</summary>
    public static int GetEntityId(object? thing) =>
        thing is null or IAlive { IsDestroyed: true } ? 0 : Ids.GetValue(thing, static _ => new(Interlocked.Increment(ref s_lastId))).Value;

    /// <summary>Not the object's own hash, which two may share: things with equal keys are never compared again.</summary>
    public static int IdentityHash(object? thing) => GetEntityId(thing);

    public static string EntityIDString(object? thing) => $"{GetEntityId(thing)}";

    public static int GetViewID(Camera camera) => camera.ViewId;

    /// <summary>From the space of <paramref name="node"/> into that of <paramref name="ancestor"/>, or of the world without one.</summary>
    public static Matrix4x4 LocalMatrixRelativeTo(Node node, Node? ancestor)
    {
        var matrix = Matrix4x4.Identity;
        for (var at = node; at is not null && at != ancestor; at = at.Parent)
            matrix *=
                Matrix4x4.CreateScale(at.LocalScale)
                * Matrix4x4.CreateFromQuaternion(at.LocalRotation)
                * Matrix4x4.CreateTranslation(at.LocalPosition);
        return matrix;
    }

    /// <summary>Gives an array another length and keeps what fits; new entries are <paramref name="vacant"/>.</summary>
    internal static void Resize<T>(ref T[] array, int length, T vacant)
    {
        var kept = Math.Min(array.Length, length);
        Array.Resize(ref array, length);
        array.AsSpan(kept).Fill(vacant);
    }
}
