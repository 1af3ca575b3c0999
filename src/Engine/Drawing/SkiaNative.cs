/*
 * Passes raw handles and pointers straight to Skia's C functions, so nothing here checks array
 * lengths or keeps the managed owner of a handle alive during a call. Functions that make an
 * object return a handle with one reference, which the caller gives up through the matching unref.
 * The usual order is to make an object, set it on a paint or draw with it, then unref it, since
 * paints and composed filters hold their own references.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vantorial.Engine;

/// <summary>
/// Direct calls to the native drawing library. The managed versions allocate objects or arrays on each call, which must
/// not happen in every frame.
/// </summary>
internal static unsafe partial class SkiaNative
{
    private const string Library = "libSkiaSharp";

    /// <summary>
    /// Places, regions and, unless null, colors must each hold count elements.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void sk_canvas_draw_atlas(nint canvas, nint atlas, SKRotationScaleMatrix* places, SKRect* regions,
        uint* colors, int count, SKBlendMode mode, SKSamplingOptions* sampling, SKRect* cull, nint paint);

    /// <summary>
    /// Copies the arrays, so stack memory or a reused buffer will do. Indices have 16 bits and
    /// reach only vertices 0 to 65535.
    /// </summary>
    [LibraryImport(Library)]
    public static partial nint sk_vertices_make_copy(SKVertexMode mode, int vertexCount, SKPoint* places, SKPoint* texture,
        uint* colors, int indexCount, ushort* indices);

    [LibraryImport(Library)]
    public static partial void sk_vertices_unref(nint vertices);

    [LibraryImport(Library)]
    public static partial void sk_canvas_draw_vertices(nint canvas, nint vertices, SKBlendMode mode, nint paint);

    [LibraryImport(Library)]
    public static partial nint sk_colorfilter_new_mode(uint color, SKBlendMode mode);

    [LibraryImport(Library)]
    public static partial void sk_colorfilter_unref(nint filter);

    [LibraryImport(Library)]
    public static partial void sk_paint_set_colorfilter(nint paint, nint filter);

    [LibraryImport(Library)]
    public static partial nint sk_image_make_shader(nint image, SKShaderTileMode x, SKShaderTileMode y, SKSamplingOptions* sampling, SKMatrix* matrix);

    [LibraryImport(Library)]
    public static partial void sk_paint_set_shader(nint paint, nint shader);

    [LibraryImport(Library)]
    public static partial void sk_shader_unref(nint shader);

    [LibraryImport(Library)]
    public static partial nint sk_colorfilter_new_compose(nint outer, nint inner);

    /// <summary>
    /// Copies length bytes, so the source may change afterwards.
    /// </summary>
    [LibraryImport(Library)]
    public static partial nint sk_data_new_with_copy(void* source, nint length);

    [LibraryImport(Library)]
    public static partial void sk_data_unref(nint data);

    [LibraryImport(Library)]
    public static partial nint sk_runtimeeffect_make_color_filter(nint effect, nint uniforms, nint* children, nint childCount);

    [LibraryImport(Library)]
    public static partial nint sk_runtimeeffect_make_shader(nint effect, nint uniforms, nint* children, nint childCount, SKMatrix* matrix);
}
