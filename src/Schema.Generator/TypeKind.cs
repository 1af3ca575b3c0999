using System.Collections.Generic;
using System.Collections.Immutable;
using System.Linq;

namespace Vantorial.Schema.Generator;

internal enum TypeKind { Record, ValueRecord, Enum, Typedef }
