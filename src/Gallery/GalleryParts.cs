using Vantorial.Engine;

namespace QV;

/// <summary>Registers the gallery's components for scene files.</summary>
public static class GalleryParts
{
    public static void AddTo(World world) => world.Service<TypeRegistry>().Add(typeof(GalleryParts).Assembly, "QV");
}
