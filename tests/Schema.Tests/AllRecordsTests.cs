using System.Collections;
using System.Diagnostics;
using QV.Wire;

namespace Vantorial.Schema.Tests;

/// <summary>Every record of the schema, filled with made-up values.</summary>
public sealed class AllRecordsTests
{
    private const int DeepestFill = 4;

    /// <summary>Fills all members, down to a depth at which only what is required remains.</summary>
    private static QV.Wire.Record Fill(RecordShape shape, Random random, int depth = 0)
    {
        var record = shape.Make();
        foreach (var field in shape.Fields)
        {
            if (!field.Required && (depth >= DeepestFill || random.Next(4) == 0)) continue;
            var type = record.GetType().GetProperty(field.Member)!.PropertyType;
            record[field.Member] = Make(Nullable.GetUnderlyingType(type) ?? type, random, depth + 1);
        }
        return record;
    }

    private static object Make(Type type, Random random, int depth)
    {
        if (type == typeof(string)) return $"text {random.Next(40)} \"ü\"\n";
        if (type == typeof(bool)) return random.Next(2) == 0;
        if (type == typeof(double)) return Math.Round(random.NextDouble() * 1e6, 3);
        if (type == typeof(byte[])) return new byte[] { 1, 2, 255 };
        if (type.IsEnum) return Enum.ToObject(type, random.Next(-3, 40));
        if (type.IsPrimitive) return Convert.ChangeType(random.Next(-100, 100), type);
        if (type.IsAssignableTo(typeof(QV.Wire.Record))) return Fill(Records.All.Single(shape => shape.Name == type.FullName), random, depth);

        var parts = type.GetGenericArguments();
        var made = Activator.CreateInstance(type)!;
        var count = depth > DeepestFill ? 0 : random.Next(4);
        for (var i = 0; i < count; i++)
        {
            if (made is IDictionary map) map[Make(parts[0], random, depth)] = Make(parts[1], random, depth);
            else type.GetMethod("Add")!.Invoke(made, [Make(parts[0], random, depth)]);
        }
        return made;
    }

    private static byte[] Written(QV.Wire.Record record, TCompactProtocol protocol)
    {
        record.Write(protocol);
        return protocol.Written.ToArray();
    }

    [Fact]
    public void Every_record_comes_back_as_it_was_sent_in_every_form()
    {
        var random = new Random(7);
        foreach (var shape in Records.All)
        {
            var record = Fill(shape, random);
            var sent = Written(record, new TTinyProtocol());
            var back = shape.Make();
            back.Read(new TTinyProtocol(sent));
            Assert.Equal(sent, Written(back, new TTinyProtocol()));

            var compact = Written(record, new TCompactProtocol());
            back = shape.Make();
            back.Read(new TCompactProtocol(compact));
            Assert.Equal(compact, Written(back, new TCompactProtocol()));

            var json = new TJSONProtocol();
            record.Write(json);
            back = shape.Make();
            back.Read(new TJSONProtocol(json.Written));
            Assert.Equal(compact, Written(back, new TCompactProtocol()));
            Assert.StartsWith(shape.WireName is "LocalizedString" ? "" : shape.WireName, record.ToString() ?? "");
        }
    }

    [Fact]
    public void Damaged_bodies_end_in_a_protocol_error_and_never_hang()
    {
        var random = new Random(11);
        var clock = Stopwatch.StartNew();
        for (var round = 0; clock.Elapsed < TimeSpan.FromSeconds(2); round++)
        {
            var shape = Records.All[random.Next(Records.All.Count)];
            var bytes = Written(Fill(shape, random), new TTinyProtocol());
            for (var damage = 0; damage < 20; damage++)
            {
                var damaged = bytes[..(random.Next(3) == 0 ? random.Next(bytes.Length) : bytes.Length)];
                for (var i = random.Next(1, 5); i > 0 && damaged.Length > 0; i--) damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
                try { shape.Make().Read(new TTinyProtocol(damaged)); }
                catch (TProtocolException) { }
            }
        }
    }
}
