namespace Vantorial.Schema.Generator;

internal enum TypeKind { Record, ValueRecord, Enum, Typedef }
