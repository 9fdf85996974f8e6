namespace Quarnby.Content;

/// <summary>Ground of one kind inside an outline.</summary>
public sealed record GroundArea(string Id, string Kind, Vector2[] Outline)
{
    /// <summary>Sown in rows; its four corners say along which.</summary>
    public bool IsField => Kind is "wheat" or "sunflowers" or "rape" or "clover" or "ploughed";
}
