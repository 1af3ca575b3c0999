using Vantorial.Engine;

namespace QV;

/// <summary>Makes the gallery's components known to scene files.</summary>
public static class GalleryParts
{
    public static void AddTo(World world) => world.Service<TypeRegistry>().Add(typeof(GalleryParts).Assembly, "QV");
}
