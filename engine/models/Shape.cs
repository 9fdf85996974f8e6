namespace Quarnby.Engine;

/// <summary>The bare triangles of a model, before light is baked into them.</summary>
internal sealed class Shape
{
    public readonly List<Triangle> Triangles = [];
    public readonly List<Part> Parts = [];

    public void BeginPart(Finish finish, float crease) => Parts.Add(new(finish, crease));

    public void AddFace(ReadOnlySpan<Vector3> corners)
    {
        var area = AreaNormal(corners).Length() / 2;
        if (area < 1e-7f)
            return;
        for (var i = 2; i < corners.Length; i++)
            Add(corners[0], corners[i - 1], corners[i], area);
    }

    private void Add(Vector3 a, Vector3 b, Vector3 c, float faceArea)
    {
        if (Vector3.Cross(b - a, c - a).LengthSquared() > 1e-14f)
            Triangles.Add(new(a, b, c, Parts.Count - 1, faceArea));
    }

    /// <summary>The direction a flat outline faces, as long as twice its area.</summary>
    public static Vector3 AreaNormal(ReadOnlySpan<Vector3> corners)
    {
        var sum = Vector3.Zero;
        for (var i = 2; i < corners.Length; i++)
            sum += Vector3.Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
        return sum;
    }

    /// <param name="FaceArea">Of the whole flat face that the triangle belongs to: large faces stay flat up to their bevels.</param>
    public readonly record struct Triangle(Vector3 A, Vector3 B, Vector3 C, int Part, float FaceArea);

    public sealed class Part(Finish finish, float crease)
    {
        public readonly Finish Finish = finish;

        /// <summary>Faces that meet at a smaller angle share their normals.</summary>
        public readonly float Crease = crease;

        /// <summary>Rails and pipes: too thin for shade to change along them much.</summary>
        public bool IsSlim;

        /// <summary>For leaves: their light follows the whole crown, and is darker below.</summary>
        public Bounds? Crown;
    }
}
