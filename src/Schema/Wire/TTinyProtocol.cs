using System.Runtime.CompilerServices;
using System.Text;

namespace QV.Wire;

/// <summary>
/// The compact protocol with a string table: each top-level record follows a table of its texts and contains only their
/// indexes. Used for requests, responses and the configuration, compressed with raw DEFLATE.
/// </summary>
public sealed class TTinyProtocol : TCompactProtocol
{
    /// <summary>The string table of the record that is being read.</summary>
    private string[] _stringArray = [];

    /// <summary>The string table of the record that is being written.</summary>
    private readonly TextTable? _stringDict;
    private readonly TCompactProtocol? _stringList;

    private int _structDepth;
    private int _start;

    public TTinyProtocol() => (_stringDict, _stringList) = (new(), new());

    public TTinyProtocol(byte[] bytes) : base(bytes) { }

    public override void Dispose()
    {
        base.Dispose();
        _stringDict?.Dispose();
        _stringList?.Dispose();
    }

    public override void ReadStructBegin()
    {
        if (_structDepth++ == 0) ReadTable();
        base.ReadStructBegin();
    }

    public override void ReadStructEnd()
    {
        base.ReadStructEnd();
        _structDepth--;
    }

    [MethodImpl(HotPath)]
    public override string ReadString()
    {
        var (index, table) = (ReadVarint32(), _stringArray);
        return index < table.Length ? table[index] : throw Invalid($"the text {index} is not among the {table.Length} of the table");
    }

    protected override void SkipString() => ReadVarint32();

    public override void WriteStructBegin(string name)
    {
        if (_structDepth++ == 0) _start = Written.Length;
        base.WriteStructBegin(name);
    }

    public override void WriteStructEnd()
    {
        base.WriteStructEnd();
        if (--_structDepth > 0) return;
        InsertTable(_start, _stringDict!.Count, _stringList!.Written);
        _stringDict.Clear();
        _stringList.Clear();
    }

    public override void WriteString(string value)
    {
        if (_stringDict!.Add(value, out var index)) _stringList!.WriteString(value);
        WriteVarint((uint)index);
    }

    [MethodImpl(HotPath)]
    private void ReadTable()
    {
        // Each text takes at least one byte.
        var count = ReadVarint32();
        if (count > Left) throw Invalid($"the input claims {count} texts and has {Left} bytes");
        _stringArray = new string[count];
        for (var i = 0; i < _stringArray.Length; i++) _stringArray[i] = Encoding.UTF8.GetString(Take(ReadSize()));
    }
}
