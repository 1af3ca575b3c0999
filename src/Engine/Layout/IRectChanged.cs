namespace Vantorial.Engine;

/// <summary>A component that is notified when its rectangle was resized.</summary>
public interface IRectChanged
{
    void RectChanged();
}
