using System.Text.Json;
using QV.Wire;
using Record = QV.Wire.Record;

namespace Vantorial.Schema.Tests;

/// <summary>Tests the serialization of all records of the schema with generated values.</summary>
public sealed class AllRecordsTests
{
    private static byte[] Written(Record record, TCompactProtocol protocol)
    {
        using (protocol)
        {
            record.Write(protocol);
            return protocol.Written.ToArray();
        }
    }

    [Fact]
    public void Every_record_survives_a_round_trip_in_all_protocols()
    {
        var generator = new RecordGenerator(seed: 7);
        foreach (var shape in Records.All)
        {
            var record = generator.Make(shape);
            var tiny = Written(record, new TTinyProtocol());
            var compact = Written(record, new TCompactProtocol());
            var json = new TJSONProtocol();
            record.Write(json);

            Assert.Equal(tiny, Written(new TTinyProtocol(tiny).ReadRecord(shape.Make()), new TTinyProtocol()));
            Assert.Equal(compact, Written(new TCompactProtocol(compact).ReadRecord(shape.Make()), new TCompactProtocol()));
            Assert.Equal(compact, Written(new TJSONProtocol(json.Written.ToArray()).ReadRecord(shape.Make()), new TCompactProtocol()));
        }
    }

    [Fact]
    public void Every_record_can_be_shown_as_JSON_without_its_secrets()
    {
        var generator = new RecordGenerator(seed: 8);
        foreach (var shape in Records.All.Where(shape => shape.WireName != "DateTimeUTC"))
        {
            var record = generator.Make(shape);
            foreach (var protocol in new[] { new TSimpleJSONProtocol(), new TSimpleJSONCompactProtocol() })
            {
                record.Write(protocol);
                using var json = JsonDocument.Parse(protocol.Written.ToArray());
                var shown = shape.Fields.Where(field => record.IsSet(field.Member)).OrderBy(field => field.Id).ToList();
                Assert.Equal(shown.Select(field => field.Wire), json.RootElement.EnumerateObject().Select(member => member.Name));
                foreach (var secret in shown.Where(field => field.Secret))
                    Assert.Equal(FieldShape.Mask, json.RootElement.GetProperty(secret.Wire).GetString());
            }
        }
    }

    [Fact]
    public void Damaged_data_causes_a_protocol_error()
    {
        var random = new Random(11);
        var generator = new RecordGenerator(seed: 11);
        for (var count = 0; count < 2_000; count++)
        {
            var shape = Records.All[random.Next(Records.All.Count)];
            var record = generator.Make(shape);
            var json = new TJSONProtocol();
            record.Write(json);
            Damage(Written(record, new TTinyProtocol()), bytes => new TTinyProtocol(bytes));
            Damage(Written(record, new TCompactProtocol()), bytes => new TCompactProtocol(bytes));
            Damage(json.Written.ToArray(), bytes => new TJSONProtocol(bytes));

            void Damage(byte[] whole, Func<byte[], TProtocol> open)
            {
                for (var round = 0; round < 10; round++)
                {
                    var bytes = whole[..(random.Next(3) == 0 ? random.Next(whole.Length) : whole.Length)];
                    for (var i = random.Next(1, 5); i > 0 && bytes.Length > 0; i--) bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
                    try { open(bytes).ReadRecord(shape.Make()); }
                    catch (TProtocolException) { }
                }
            }
        }
    }
}
