"""The streets of a map, as lines on which places can be found."""


class Road:
    def __init__(self, entry):
        self.name, self.width, self.closed = entry["name"], entry["width"], entry["closed"]
        self.line = [complex(*p) for p in entry["line"]]
        self.runs = [0]
        for a, b in zip(self.line, self.line[1:]):
            self.runs.append(self.runs[-1] + abs(b - a))
        self.length = self.runs[-1]

    def nearest(self, point):
        """(metres to the centre line, metres along it)"""
        best = (1e9, 0)
        for a, b, run in zip(self.line, self.line[1:], self.runs):
            d = b - a
            t = max(0, min(1, ((point - a) * d.conjugate()).real / abs(d) ** 2))
            best = min(best, (abs(a + d * t - point), run + t * abs(d)))
        return best

    def at(self, run):
        """(point, direction)"""
        run = run % self.length if self.closed else max(0, min(self.length, run))
        i = max(k for k in range(len(self.line) - 1) if self.runs[k] <= run + 1e-9)
        d = self.line[i + 1] - self.line[i]
        return self.line[i] + d * (run - self.runs[i]) / abs(d), d / abs(d)
