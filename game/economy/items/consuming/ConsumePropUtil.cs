namespace Quarnby;

/// <summary>What is seen in the hand of someone who drinks or smokes.</summary>
public static class ConsumePropUtil
{
    public static Node? ResolveSource(ItemData? item, ConsumeAnimationLibrary? library) =>
        item is null
            ? null
            : item.handPropPrefab ?? FindVisualChild(item.worldPrefab?.Node) ?? library?.Get(item.useAnimation)?.defaultProp;

    /// <summary>The child that leads to the first thing that is drawn; none when that is the root itself.</summary>
    public static Node? FindVisualChild(Node? root)
    {
        var node = root?.GetInChildren<ModelRenderer>(evenInactive: true)?.Node;
        while (node is not null && node.Parent != root)
            node = node.Parent;
        return node;
    }

    /// <summary>Offset and size are in metres of the world, however the bone is scaled.</summary>
    public static void PlaceHolder(Node holder, Node bone, Vector3 position, Vector3 euler, float scale)
    {
        var factor = 1 / ScaleOf(bone);
        holder.SetParent(bone, keepPlace: false);
        holder.SetLocalPlace(position * factor, Maths.FromAngles(euler));
        holder.LocalScale = new((scale > 0.01f ? scale : 1) * factor);
    }

    internal static float ScaleOf(Node bone) => MathF.Abs(bone.Scale.X) > 0.0001f ? bone.Scale.X : 1;
}
