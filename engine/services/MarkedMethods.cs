using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Quarnby.Engine;

/// <summary>Finds the few methods that carry an attribute, in the order of the code, without looking at all the others.</summary>
public static class MarkedMethods
{
    public static unsafe List<MethodInfo> In(Assembly assembly, params ReadOnlySpan<Type> attributes)
    {
        var found = new List<MethodInfo>();
        if (!assembly.TryGetRawMetadata(out var data, out var length))
            return found;
        var reader = new MetadataReader(data, length);
        var last = default(EntityHandle);
        foreach (var handle in reader.CustomAttributes)
        {
            var mark = reader.GetCustomAttribute(handle);
            if (mark.Parent.Kind != HandleKind.MethodDefinition || mark.Parent == last || !IsOneOf(attributes, reader, mark.Constructor))
                continue;
            last = mark.Parent;
            found.Add((MethodInfo)assembly.ManifestModule.ResolveMethod(MetadataTokens.GetToken(mark.Parent))!);
        }
        return found;
    }

    private static bool IsOneOf(ReadOnlySpan<Type> attributes, MetadataReader reader, EntityHandle constructor)
    {
        var type =
            constructor.Kind == HandleKind.MethodDefinition
                ? reader.GetMethodDefinition((MethodDefinitionHandle)constructor).GetDeclaringType()
                : reader.GetMemberReference((MemberReferenceHandle)constructor).Parent;
        var name = type.Kind switch
        {
            HandleKind.TypeDefinition => reader.GetTypeDefinition((TypeDefinitionHandle)type).Name,
            HandleKind.TypeReference => reader.GetTypeReference((TypeReferenceHandle)type).Name,
            _ => default,
        };
        foreach (var attribute in attributes)
            if (reader.StringComparer.Equals(name, attribute.Name))
                return true;
        return false;
    }
}
