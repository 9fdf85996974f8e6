namespace Quarnby;

/// <summary>One instance as a source hands it in, 48 bytes.</summary>
public struct InstanceData(Vector3 position, Quaternion rotation, Vector3 scale, int signatureIndex)
{
    public Vector3 position = position;
    public Quaternion rotation = rotation;
    public Vector3 scale = scale;

    /// <summary>The prototype. With a negative one the instance takes a slot and is never drawn.</summary>
    public int signatureIndex = signatureIndex;

    /// <summary>Only carried along: an instance is painted by staging a colour for its slot.</summary>
    public Color32 color;
}
