namespace Quarnby.Engine;

/// <summary>The square that soft discs are drawn on.</summary>
public static class DiscMesh
{
    public static readonly Mesh Disc = new("disc", [Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1)], [0, 1, 2, 0, 2, 3]);

    private static Vertex Corner(float x, float y) => new(new(x, y, 0), -Vector3.UnitZ, Color.White);
}
