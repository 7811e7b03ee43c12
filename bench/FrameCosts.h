/*
 * Times work by the processor time of the calling thread, so sleeping and waiting do not count,
 * and gathers the costs of frames into a table. costOf() gives the milliseconds that add() files
 * under stage and drawing. print() comes last, since it sorts the lists and so loses the order of
 * the frames.
 */
#pragma once

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <numeric>
#include <vector>

/// Does the work. Returns its processor time on this thread in milliseconds.
template <class Work> double costOf(const Work& work)
{
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
    };
    const double start = now();
    work();
    return now() - start;
}

/// What each frame in a part of a match has cost, in milliseconds.
struct FrameCosts {
    const char* name;
    std::vector<double> stage, drawing, together;

    void add(double stageCost, double drawingCost)
    {
        stage.push_back(stageCost);
        drawing.push_back(drawingCost);
        // Summed per frame, as the worst stage and the worst drawing may fall in different frames.
        together.push_back(stageCost + drawingCost);
    }
    static void printHead(const char* match, int width, int height)
    {
        printf("A frame of %s, ms of processor time on the main thread, %d x %d\n", match, width, height);
        printf("        %-10s %8s %8s %8s\n", "", "mean", "99 %", "worst");
    }
    void print()
    {
        printf("    %s, %zu frames\n", name, together.size());
        print("stage", stage);
        print("drawing", drawing);
        print("together", together);
        fflush(stdout);
    }

private:
    static void print(const char* what, std::vector<double>& costs)
    {
        std::sort(costs.begin(), costs.end());
        const double sum = std::accumulate(costs.begin(), costs.end(), 0.0);
        // Needs at least one frame. Of 200 sorted costs it takes index 198, which leaves one
        // above; of 60 it takes index 59, the worst itself.
        printf("        %-10s %8.2f %8.2f %8.2f\n", what, sum / double(costs.size()), costs[costs.size() * 99 / 100],
               costs.back());
    }
};
