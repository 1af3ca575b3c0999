using System.Text;

namespace QV.Wire;

/// <summary>
/// The compact protocol with every text kept once: each top-level record comes behind a table of its texts and holds
/// their numbers. Requests, answers and the configuration travel like this, inside raw DEFLATE.
/// </summary>
public sealed class TTinyProtocol : TCompactProtocol
{
    private string[] _stringArray = [];
    private readonly Dictionary<string, int> _stringDict = [];
    private int _structDepth;
    private (byte[] Bytes, int Count) _outer;

    public TTinyProtocol() { }

    public TTinyProtocol(byte[] bytes) : base(bytes) { }

    public override void ReadStructBegin()
    {
        if (_structDepth == 0) ReadTable();
        base.ReadStructBegin();
        _structDepth++;
    }

    public override void ReadStructEnd()
    {
        base.ReadStructEnd();
        _structDepth--;
    }

    public override string ReadString()
    {
        var index = ReadVarint32();
        return index < _stringArray.Length ? _stringArray[index] : throw Invalid($"the text {index} is not among the {_stringArray.Length} of the table");
    }

    protected override void SkipString() => ReadVarint32();

    public override void WriteStructBegin(string name)
    {
        if (_structDepth == 0)
        {
            _stringDict.Clear();
            _outer = SwapBuffer(new byte[256], 0);
        }
        base.WriteStructBegin(name);
        _structDepth++;
    }

    public override void WriteStructEnd()
    {
        base.WriteStructEnd();
        if (--_structDepth > 0) return;
        var body = SwapBuffer(_outer.Bytes, _outer.Count);
        WriteVarint((uint)_stringDict.Count);
        // Nothing is ever taken out of the table, so its order is that of first use.
        foreach (var text in _stringDict.Keys) base.WriteString(text);
        Put(body.Bytes.AsSpan(0, body.Count));
    }

    public override void WriteString(string value)
    {
        if (!_stringDict.TryGetValue(value, out var index)) _stringDict.Add(value, index = _stringDict.Count);
        WriteVarint((uint)index);
    }

    private void ReadTable()
    {
        // Each text takes a byte at least.
        var count = ReadVarint32();
        if (count > Left) throw Invalid($"the input claims {count} texts and has {Left} bytes");
        _stringArray = new string[count];
        for (var i = 0; i < _stringArray.Length; i++) _stringArray[i] = Encoding.UTF8.GetString(Take(ReadSize()));
    }
}
