namespace Vantorial.Engine;

/// <summary>
/// Something that a routine can wait for. It is asked once per frame, from the next frame on.
/// An operation that knows its own end (a load, a request) can be one too.
/// </summary>
public interface IWait
{
    bool KeepWaiting { get; }
}
