using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace QV;

/// <summary>
/// Finds classes by their base class. It reads the metadata of the assembly and loads only the classes that it returns, since
/// <see cref="Assembly.GetTypes"/> takes 0.1 s for a large assembly.
/// </summary>
public sealed class DerivedTypes
{
    private const byte GenericInstance = 0x15;

    private readonly Module _module;
    private readonly MetadataReader _metadata;
    private readonly Type[] _bases;
    private readonly Dictionary<EntityHandle, bool> _known = [];

    private unsafe DerivedTypes(Assembly assembly, Type[] bases)
    {
        if (!assembly.TryGetRawMetadata(out var start, out var length)) throw new ArgumentException($"{assembly} has no metadata", nameof(assembly));
        (_module, _metadata, _bases) = (assembly.ManifestModule, new(start, length), bases);
    }

    /// <summary>Returns the classes that are derived from one of the given ones and not abstract, in the order of the assembly.</summary>
    public static IEnumerable<Type> Find(Assembly assembly, params Type[] bases) => new DerivedTypes(assembly, bases).Search();

    private IEnumerable<Type> Search() =>
        from handle in _metadata.TypeDefinitions
        let type = _metadata.GetTypeDefinition(handle)
        where !type.Attributes.HasFlag(TypeAttributes.Abstract) && IsDerived(type.BaseType)
        select _module.ResolveType(MetadataTokens.GetToken(handle));

    /// <summary>Whether the type is one of the base classes, or derived from one.</summary>
    private bool IsDerived(EntityHandle type)
    {
        if (type.IsNil) return false;
        if (!_known.TryGetValue(type, out var isDerived)) _known[type] = isDerived = Examine(type);
        return isDerived;
    }

    private bool Examine(EntityHandle type)
    {
        switch (type.Kind)
        {
            case HandleKind.TypeDefinition:
                return Array.Exists(_bases, known => known.Module == _module && known.MetadataToken == MetadataTokens.GetToken(type))
                    || IsDerived(_metadata.GetTypeDefinition((TypeDefinitionHandle)type).BaseType);
            case HandleKind.TypeReference:
                var other = _module.ResolveType(MetadataTokens.GetToken(type));
                return Array.Exists(_bases, known => known.IsAssignableFrom(other));
            default:
                var signature = _metadata.GetBlobReader(_metadata.GetTypeSpecification((TypeSpecificationHandle)type).Signature);
                if (signature.ReadByte() != GenericInstance) return false;
                signature.ReadByte();
                return IsDerived(signature.ReadTypeHandle());
        }
    }
}
