using System.Collections;

namespace QV;

/// <summary>Wraps a started enumerator as a sequence. It can only be enumerated once.</summary>
public sealed class SingleShotEnumerable<T>(IEnumerator<T> enumerator) : IEnumerable<T>
{
    private IEnumerator<T>? _enumerator = enumerator ?? throw new ArgumentNullException(nameof(enumerator));

    public IEnumerator<T> GetEnumerator() =>
        Interlocked.Exchange(ref _enumerator, null) ?? throw new InvalidOperationException("GetEnumerator can only be called once");

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
