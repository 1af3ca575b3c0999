namespace Vantorial.Engine;

/// <summary>A component that wants to know when its own rectangle got another size.</summary>
public interface IRectChanged
{
    void RectChanged();
}
