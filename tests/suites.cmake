# ctest reads this before it runs. It finds the suites in the test program, and runs each suite in a process of its own,
# not each test: starting the program takes longer than most tests.
execute_process(COMMAND ${CLIENT_TESTS} --gtest_list_tests WORKING_DIRECTORY ${ROOT} OUTPUT_VARIABLE list)
string(REGEX MATCHALL "[^\n]+" lines "${list}")
foreach(line ${lines})
    if(line MATCHES "^([A-Za-z0-9_/]+)\\.")
        set(suite ${CMAKE_MATCH_1})
        add_test(${suite} ${CLIENT_TESTS} --gtest_brief=1 "--gtest_filter=${suite}.*")
        set_tests_properties(${suite} PROPERTIES WORKING_DIRECTORY ${ROOT})
    endif()
endforeach()
