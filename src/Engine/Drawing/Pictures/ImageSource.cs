using System.Numerics;

namespace Vantorial.Engine;

/// <summary>A picture that exists only as a bitmap.</summary>
internal sealed class ImageSource(Bitmap bitmap) : PictureSource
{
    public override Vector2 Size => new Vector2(bitmap.Image.Width, bitmap.Image.Height) / bitmap.Scale;
    public override bool IsScalable => false;
    public override Bitmap Paint(float pixelsPerUnit) => bitmap;
    public override void Dispose() => bitmap.Image.Dispose();
}
