namespace Quarnby;

/// <summary>One level of a baked prototype: a mesh as it is, or several that are combined when the group registers.</summary>
public sealed class BakedLod
{
    public Mesh? directMesh;
    public Mesh[]? sourceMeshes;
    public Matrix4x4[]? sourceMatrices;
    public Material?[]? materials;
    public float screenSize;
    public float fadeWidth;
    public ShadowMode shadowMode = ShadowMode.On;
    public MotionVectorMode motionMode;
}
